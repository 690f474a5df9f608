import { expect, test } from 'vitest'
import { entriesFor } from './orderDrafts'

const order = { turnUp: '2', turnUpState: '2', gpsx: '', photos: [], note: '' }
const photos = [{ path: 'blob:1', time: '' }]

test.each<[string, object, object, object, string[]]>([
  ['an untouched order takes them all', order, { note: '换电池', photos }, { note: '换电池', photos }, []],
  ['a save whose reply was lost is no change by others', { ...order, note: '换电池' }, { note: '换电池' }, { note: '换电池' }, []],
  ['only what others have changed waits', { ...order, note: '已换' }, { note: '换电池', photos }, { photos }, ['note']],
  ['a sign-in since then holds', { ...order, turnUp: '1', turnUpState: '1', gpsx: '120.1' }, { turnUp: '0', note: '换电池' }, { note: '换电池' }, []],
])('%s', (_, now, changes, entries, theirs) => {
  expect(entriesFor({ ...now }, { ...changes }, order)).toEqual({ entries, theirs })
})
