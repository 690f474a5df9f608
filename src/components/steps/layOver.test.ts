/*
 * Runs `layOver` on a step that has only `read`, so its field-by-field path is tested and not a
 * step's own `lay`. A row gives what others changed, what was entered, what was there before, then
 * the changed fields of the result and the names that wait.
 */
import { expect, test, vi } from 'vitest'
// `layOver` takes the site's field names from here once, while it loads; `storeName` never waits
// because it is among them.
vi.mock('@/components/sites/siteFields', () => ({ siteValues: () => ({ storeNo: '', storeName: '' }) }))
const { layOver } = await import('./layOver')

/**
 * Gives '' for fields that an entry lacks, so `layOver` must filter the keys: in the first row
 * `day` would otherwise lose its '2'.
 */
const read = (stored: Record<string, any> = {}) => ({ storeNo: stored.storeNo ?? '', storeName: stored.storeName ?? '', remark: stored.remark ?? '', day: stored.day ?? '' })
const sent = { storeNo: 'A', storeName: '花店', remark: '歇业', day: '1' }

test.each([
  ['what others have changed beside them stays', { day: '2' }, { remark: '搬走' }, { remark: '歇业' }, { remark: '搬走', day: '2' }, []],
  ['the same text of both is no question', { remark: '搬走' }, { remark: '搬走' }, { remark: '歇业' }, { remark: '搬走' }, []],
  ['the same field of both waits, and no other', { remark: '装修' }, { remark: '搬走', day: '3' }, { remark: '歇业', day: '1' }, { remark: '装修', day: '3' }, ['remark']],
  ['the chosen site is never in question', { storeName: '水果店', remark: '装修' }, { storeNo: 'B', storeName: '茶店', remark: '搬走' }, { storeNo: 'A', storeName: '花店', remark: '歇业' }, { storeNo: 'B', storeName: '茶店', remark: '装修' }, ['remark']],
  ['a field that both have filled in where nothing was waits', { remark: '装修' }, { remark: '搬走' }, { remark: '' }, { remark: '装修' }, ['remark']],
  ['a field that was filled in without the stored record is laid', {}, { remark: '搬走' }, {}, { remark: '搬走' }, []],
  ['of a draft that is kept whole only the entries count', { day: '2' }, { ...sent, remark: '搬走' }, { remark: '歇业' }, { remark: '搬走', day: '2' }, []],
  ['a whole one of long ago is laid as it is', { day: '2' }, { ...sent, remark: '搬走' }, undefined, { remark: '搬走' }, []],
])('earlier entries over the stored record: %s', (_, others, entered, before, result, waits) => {
  const now = { ...sent, ...others }
  // `layOver` changes `now` in place and returns just the names, so both are compared.
  expect([layOver({ read }, now, entered, before), now]).toEqual([waits, { ...sent, ...result }])
})
