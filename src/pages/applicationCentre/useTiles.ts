import { ref, shallowRef } from 'vue'
import { callServer, Refusal } from '@/common/server/server'
import { account } from '@/common/server/session'
import { toast } from '@/platform/overlays/dialogs'
import { frameJson, groupsOf, hasGroups, isShown, withTile, type TileConfiguration } from './tiles'

let lastTurn: Promise<unknown> = Promise.resolve()

/**
 * Every save sends the whole configuration, so each starts from what the one before has left. The
 * line outlives its page: the application centre reads only what an editor just closed has saved.
 */
function inTurn<Result>(action: () => Promise<Result>) {
  const turn = lastTurn.then(action)
  lastTurn = turn.catch(() => {})
  return turn
}

/** The account's applications, and the way to show or hide them. */
export function useTiles() {
  const configuration = shallowRef<TileConfiguration>()
  const loading = ref(false)

  async function read() {
    const data = await callServer<{ myConfig?: TileConfiguration }>('appCenterListLogin_Api', { accid: account().accId })
    const found = data?.myConfig && hasGroups(data.myConfig) ? data.myConfig : undefined
    configuration.value = found ?? configuration.value
    return found
  }

  async function load() {
    if (loading.value) return
    loading.value = true
    try {
      await inTurn(read)
    } finally {
      loading.value = false
    }
  }

  const showTile = (name: string, shown: boolean) => inTurn(async () => {
    // Another phone may have changed the others.
    const now = await read()
    if (!now) {
      toast('操作失败', { ms: 1000 })
      throw new Refusal()
    }
    const changed = withTile(now, name, shown)
    try {
      await callServer('saveConfig_Api', { accid: account().accId, frameJson: frameJson(changed) }, { toastMs: 1000 })
      configuration.value = changed
    } catch (error) {
      if (!(error instanceof Refusal && error.failure)) throw error
      // It may have been saved all the same.
      await read()
      if (!groupsOf(configuration.value!).flat().every((tile) => tile.name !== name || isShown(tile) === shown)) throw error
    }
    toast('修改成功', { ms: 1000 })
    await read()
  })

  return { configuration, loading, load, showTile }
}
