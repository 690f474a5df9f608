/*
 * Checks what a provider's page makes of the account's application: the tip over the profile, the
 * label of the way on, and how to apply.
 */
import { expect, test } from 'vitest'
import { applicationTip, howToApply, wayOn } from './applicationState'

/**
 * Addressed to provider 12 unless told, the one whose page is looked at.
 */
const of = (applyType: number, applyStatus: number, servicespId = '12') => ({ applyType, applyStatus, servicespId, applyReason: '资料不全' })

// Type 2 joins and type 5 ends the contract. Only a joining that was returned (3) or voided (4)
// can be sent again; the reason is added in state 3 alone.
test.each([
  [2, 0, '您的申请正在创建中', '取消申请', false, undefined],
  [2, 1, '您的申请尚在审核中，请稍后查看', '取消申请', false, undefined],
  [2, 3, '您的申请未通过审核,退回理由为资料不全', '取消申请', true, 'again'],
  [2, 4, '您的申请审批作废', '取消申请', true, 'again'],
  [5, 1, '您的解约申请尚在审核中，请稍后查看', '取消解约', false, undefined],
  [5, 3, '您的解约申请未通过审核,退回理由为资料不全', '取消解约', false, undefined],
  [5, 4, '您的解约申请审批作废', '取消解约', false, undefined],
])('an application of type %i in state %i', (type, status, text, withdraw, resends, apply) => {
  expect(applicationTip(of(type, status), '12')).toEqual({ text, withdraw, resends })
  // An application to another provider leaves no tip on this page.
  expect(applicationTip(of(type, status, '13'), '12')).toBeUndefined()
  expect(wayOn(of(type, status))).toBe('更多服务商')
  expect(howToApply(of(type, status))).toBe(apply)
})

test('without an application the account may apply; an accepted one leaves the page as it is', () => {
  expect([applicationTip(undefined, '12'), wayOn(undefined), howToApply(undefined)]).toEqual([undefined, '申请开通', 'new'])
  expect([applicationTip(of(2, 2), '12'), wayOn(of(2, 2)), howToApply(of(2, 2))]).toEqual([undefined, undefined, undefined])
  // Accepted joining offers the end of the contract as well, but only where a button stood before.
  expect(wayOn(of(2, 2), '更多服务商')).toBe('申请解约/更多服务商')
  expect(wayOn(of(5, 2), '更多服务商')).toBe('更多服务商')
})
