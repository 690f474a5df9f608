import { openCard } from '@/platform/overlays/dialogs'
import type { SearchName, SearchParams, SearchRows } from './searchKinds'
import type { FrameContractRow, FrameSize, StaffRow } from '@/domain/records'
import SearchPanel from './SearchPanel.vue'

export type Found<Name extends SearchName> =
  Name extends 'severalStaff' ? StaffRow[]
    : Name extends 'frameContract' ? { contract: FrameContractRow; size: FrameSize }
      : SearchRows[Name]

/** Lets the user find a record on the server; ends with the record as the server told it, or nothing. */
export const searchFor = <Name extends SearchName>(kind: Name, given: SearchParams = {}) =>
  openCard<Found<Name>>(SearchPanel, { kind, given }, { place: 'bottom' })
