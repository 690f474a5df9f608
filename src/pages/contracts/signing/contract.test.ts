/*
 * Follows a contract form through its life without rendering it: opened by `contractOf`, filled
 * from a picked customer, checked by `contractChecks`, and turned into the record that is sent and
 * later compared with the saved one. Row states are worked out from the field definitions, so the
 * tests cover what can be edited as well as what is stored.
 */
import { expect, test } from 'vitest'
import { failedChecks, told, type FieldRow } from '@/components/form/fields'
import { contractChecks, contractOf, contractRecord, followName, invoiceRows, isSaved, knownCustomer, takeCustomer, type Contract } from './contract'

/**
 * The missing address is the one gap in this customer; the first test relies on it.
 */
const company = { taxName: '林记', taxKind: '1', taxType: '1', taxIdNo: '9133', taxAddress: undefined, taxBankers: '工行', taxAccount: '3305', taxTel: '0571', customerNo: 'C1021', operationNature: '餐饮食品类', contacts: '林', contactsTel: '138' }
const begun = contractOf({ amount: 3600 }, {}, false)
/**
 * Builds a new object on each call, so a test may change its form without touching the others.
 */
const picked = (): Contract => ({ ...begun, signTime: '2026-01-05', contractRemark: '无', ...knownCustomer(company) })

const state = (form: Contract, key: string) => {
  const row = invoiceRows(form.taxKind === '0').find((field) => field.key === key) as FieldRow
  // A row without a `shown` rule counts as visible, and visibility is decided before `readonly`.
  return !(row.shown?.(form) ?? true) ? 'hidden' : told(row.readonly, form) ? 'settled' : 'open'
}

test('what the server has of a picked customer is settled, what it lacks is entered', () => {
  const form = picked()
  expect(['taxKind', 'taxType', 'taxIdNo', 'details', 'taxAddress', 'taxBankers'].map((key) => state(form, key))).toEqual(['settled', 'settled', 'settled', 'hidden', 'open', 'settled'])
  expect(failedChecks(contractChecks, form).map(([, , text]) => text)).toEqual(['请输入开票地址'])
  form.taxAddress = '延安路1号'
  // The address stays open after typing, because a field is settled only where the known customer
  // itself has a value.
  expect(state(form, 'taxAddress')).toBe('open')
  expect(contractRecord(form, 'HT1')).toMatchObject({ customerNo: 'C1021', taxAddress: '延安路1号', taxType: '1', isStandard: 1, payCycleMonth: '-1' })
})

test('a contact that was typed outlives a customer without one, not the next customer', () => {
  const form = { ...begun, contacts: '陈', contactsTel: '139' }
  takeCustomer(form, { ...company, contacts: undefined })
  // The typed name stays since the list has none; the phone is replaced because the list has one.
  expect([form.contacts, form.contactsTel]).toEqual(['陈', '138'])
  takeCustomer(form, { ...company, taxName: '锦绣', contactsTel: undefined })
  // '林' comes from the new customer. The phone '138' equals what the former customer brought, so
  // it counts as theirs and is cleared rather than kept.
  expect([form.contacts, form.contactsTel]).toEqual(['林', ''])
})

test('another name gives the picked number back, never a typed one', () => {
  const form = { ...picked(), taxName: '林记分店' }
  followName(form)
  expect([form.taxIdNo, state(form, 'taxIdNo'), contractRecord(form, 'HT1').customerNo]).toEqual(['', 'open', ''])
  form.taxName = '林记'
  followName(form)
  expect(form.taxIdNo).toBe('9133')
  // '9144' differs from the known '9133', so it counts as typed and survives the change of name.
  Object.assign(form, { taxName: '林记分店', taxIdNo: '9144' })
  followName(form)
  expect(form.taxIdNo).toBe('9144')
  const typed = { ...begun, taxName: '花店', taxIdNo: '9155' }
  followName(typed)
  expect(typed.taxIdNo).toBe('9155')
})

test.each<[string, Partial<Contract>, string | undefined]>([
  ['a company without details', {}, undefined],
  ['one that wants them', { details: 1 }, '请输入开票地址'],
  ['not standard', { isStandard: 0 }, '请输入合同审批流程编号'],
  ['a name of 36 signs', { taxName: '名'.repeat(36) }, '请输入正确的签约客户名称'],
  ['a person with a small x', { taxKind: '0', taxIdNo: '33010619800101123x' }, '请输入正确的身份证号码'],
  ['a person', { taxKind: '0', taxIdNo: '33010619800101123X' }, undefined],
  ['a company without its number', { taxIdNo: '' }, '请输入纳税人识别号'],
])('%s', (_, entered, text) => {
  // Without a known customer, and with invoice type 2 and details 0, address and bank are not
  // asked for; each case then spoils or adds one thing, and only the first failing check is
  // compared.
  const form = { ...picked(), known: null, taxType: '2', details: 0, ...entered }
  expect(failedChecks(contractChecks, form)[0]?.[2]).toBe(text)
})

test('a returned contract comes back as it was sent, a renewal with its customer', () => {
  const saved = { ...contractRecord({ ...picked(), isStandard: 0, processNo: 'FB1', notStandardRules: '按日' }, 'HT1'), signTime: '2026-01-05 00:00:00' }
  expect(contractOf(saved, {}, true)).toMatchObject({ isStandard: 0, processNo: 'FB1', signTime: '2026-01-05', taxName: '林记', known: null, endTime: '' })
  const sent = contractRecord({ ...picked(), isStandard: 0, processNo: 'FB1', notStandardRules: '按日' }, 'HT1')
  // The same contract matches despite the time of day in the saved date; another contact does not,
  // nor does a saved contract without a customer name.
  expect([isSaved(sent, saved), isSaved({ ...sent, contacts: '陈' }, saved), isSaved(sent, { amount: 3600 })]).toEqual([true, false, false])
  const renewal = contractOf({ amount: 10 }, { ...company, contractType: 'renew', signTime: '2026-02-01 00:00:00' }, false)
  expect(renewal).toMatchObject({ renewal: true, signTime: '2026-02-01', amount: '10', known: { customerNo: 'C1021' } })
})
