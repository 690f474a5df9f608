/*
 * Checks the text and tone that a list shows for an order, and the reading of its sign-in state,
 * including numbers, texts and null from the server.
 */
import { expect, test } from 'vitest'
import { orderKinds } from '@/domain/orderKinds'
import { orderState, signInState } from './orderState'

test.each([
  [0, 0, '待接单', 'waiting'],
  [3, 0, '待接单', 'waiting'],
  [1, '0', '处理中', 'underWay'],
  [1, 2, '已完成', 'done'],
  [0, 3, '已作废', 'over'],
  [2, 0, '状态未知', 'over'],
  [null, undefined, '状态未知', 'over'],
])('in use %s, form state %s: %s', (isusing, formStat, text, tone) => {
  // The finished `xj_` fields are a decoy: only those with the kind's own prefix may count.
  const row = { repairs_isusing: isusing, repairs_formStat: formStat, xj_isusing: 1, xj_formStat: 2 }
  expect(orderState(row, orderKinds.repair)).toEqual({ text, tone })
})

test.each([[null, '2'], ['', '2'], ['2', '2'], [0, '0'], ['1', '1']])('sign-in state %s counts as %s', (state, counts) => {
  expect(signInState({ turn_up_state: state })).toBe(counts)
})
