/*
 * Saves what outlives an action in a map, empties storage and writes the map back. A table names
 * the survivors of each action, so a key that is in none of its lists is lost. Opening drafts are
 * first gathered under one key, which the table then treats like the other drafts.
 */
import { forgetFiles } from '@/platform/storage/files'
import { storage } from '@/platform/storage/storage'
import { forgetAlbum } from '@/platform/media/videoAlbum'
import { tellChange } from '@/common/changes'
import { draftGroups } from './drafts'
import { setOpeningDraftsAside } from './openingDrafts'
import { account } from '@/common/server/session'

const lasting = [
  'privacy', 'iosIsBrowseMode', 'mapAndOperateMode', 'accessName', 'version', 'phoneType', 'channel',
  'locationPermission', 'locationPermission1', 'locationPermission2', 'locationPermission3', 'locationPermission4',
  'permissionCamera', 'permissionCamera1', 'permissionCamera2', 'permissionCamera3', 'permissionCamera4', 'permissionCamera5',
  'storagePermission', 'storagePermission1', 'storagePermission2', 'storagePermission3', 'storagePermission4', 'storagePermission5',
  'CallPermission', 'CallPermission1',
]
/** Also what the next login is to be told: which hosts a broken off run has not reached. */
const drafts = [...draftGroups, 'armUnfinished']
/**
 * These outlast an expired login and a logout, but not a changed password.
 */
const addresses = ['IPaddress', 'h5IPaddress']

type WipeAction = 'expiredLogin' | 'logout' | 'passwordChange' | 'passwordReset' | 'privacyWithdrawal'

interface Survivors {
  /** come back with their value, an absent one as empty text */
  kept: string[]
  /** come back only when they held something */
  keptIfSet?: readonly string[]
  /**
   * A function, so that its values are read at the time of the wipe and not when the module loads.
   */
  written?: () => Record<string, unknown>
}

const survivors: Record<WipeAction, Survivors> = {
  expiredLogin: {
    kept: lasting,
    keptIfSet: [...addresses, ...drafts],
    // The account must be read before storage is cleared. `gologin` makes `endLogin` return at
    // once on further replies.
    written: () => ({ TerminalID: account().accLocusId ?? '', launchFlag: true, gologin: '1' }),
  },
  logout: { kept: lasting, keptIfSet: [...addresses, ...drafts], written: () => ({ launchFlag: true }) },
  passwordChange: { kept: lasting, keptIfSet: drafts, written: () => ({ launchFlag: true }) },
  passwordReset: { kept: ['accessName'], keptIfSet: drafts },
  privacyWithdrawal: { kept: [] },
}

/** Empties the app's storage but for what outlives the given action. */
export function wipeStorage(action: WipeAction) {
  const { kept, keptIfSet = [], written } = survivors[action]
  // Must come before the survivors are collected: it writes `openingDrafts`, which is one of them.
  setOpeningDraftsAside()
  const after = new Map<string, unknown>(Object.entries(written?.() ?? {}))
  for (const key of kept) after.set(key, storage.get(key))
  // Unlike the lasting keys, an empty, 0 or false value is not brought back.
  for (const key of keptIfSet) if (storage.get(key)) after.set(key, storage.get(key))
  storage.clear()
  for (const [key, value] of after) storage.set(key, value)
  // Comes last, when storage already holds its final state.
  tellChange('logout')
  if (action !== 'privacyWithdrawal') return
  void forgetFiles()
  // The wipe does not wait for the pictures; a failure only leaves a warning.
  forgetAlbum().catch((error) => console.warn('pictures of cameras could not be removed', error))
}
