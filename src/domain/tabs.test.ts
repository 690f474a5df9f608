/*
 * Checks which tabs an account gets from its kind, the operations switch and its rights.
 */
import { expect, test } from 'vitest'
import { tabsFor } from './tabs'

const customer = '首页 联防圈 应用中心 个人中心'
const staff = '首页 电子地图 应用中心 个人中心'
const operator = '首页 电子地图 运营中心 应用中心 个人中心'
const right = '250411,250412'

// An empty kind counts as 0, hence a customer; staff need both the switch and `250412` to see
// 运营中心.
test.each([
  ['', true, right, customer],
  [0, true, right, customer],
  [1, true, right, customer],
  [2, true, right, operator],
  [3, true, right, operator],
  [4, true, right, operator],
  [2, false, right, staff],
  [3, true, '250411', staff],
  [4, false, '', staff],
] as const)('account kind %j, operations shown: %s, rights "%s"', (kind, showOperate, rights, tabs) => {
  expect(tabsFor(kind, showOperate, rights).map((tab) => tab.text).join(' ')).toBe(tabs)
})
