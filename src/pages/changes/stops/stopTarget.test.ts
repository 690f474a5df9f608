/*
 * Checks which page and title `stopTarget` picks for a kind and status, given as numbers or as
 * text.
 */
import { expect, test } from 'vitest'
import { stopTarget } from './stopTarget'

test.each([
  [0, 2, 'pauseSubmitData', '暂停服务确认书'],
  ['1', '2', 'pauseSubmitData', '拆除离网服务确认书'],
  [0, -1, 'pauseDetail', '暂停服务'],
  [1, 0, 'pauseDetail', '拆除离网服务'],
  [5, 0, undefined, undefined],
])('kind %s with status %s leads to %s', (dismantleType, status, page, title) => {
  const target = stopTarget({ id: 7, dismantleNo: 'TF7', dismantleType, status })
  // Kind 5 is unknown and has no target, so page and target are both undefined and the query isn't
  // looked at.
  expect(target?.path.split('/').at(-1)).toBe(page)
  if (target) expect(target.query).toMatchObject({ id: '7', dismantleNo: 'TF7', title })
})
