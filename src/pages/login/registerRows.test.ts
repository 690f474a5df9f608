/*
 * Checks what a registration row shows after a check, given what it showed before.
 */
import { expect, test } from 'vitest'
import { checkedRow, type RowName } from './registerRows'

const clean = { tip: '', wrong: false }
const marked = (tip: string) => ({ tip, wrong: true })

// A malformed text keeps `wrong` from before: 'ab' in a clean row gives the tip with `wrong` still
// false. The space in 'Abc12 ' counts as the special character that 'Abc123' lacks.
test.each<[RowName, string, typeof clean, typeof clean]>([
  ['phone', '', clean, marked('手机号不能为空')],
  ['phone', '12800138000', marked('手机号不能为空'), marked('手机号不能为空')],
  ['phone', '13800138000', marked('手机号不能为空'), clean],
  ['name', 'ab', clean, { tip: '账号名格式错误', wrong: false }],
  ['name', 'ab_-', marked('账号名不能为空'), clean],
  ['password', 'Abc123', marked('密码不能为空'), marked('密码格式错误')],
  ['password', 'Abc12 ', marked('密码格式错误'), clean],
])('%s "%s"', (name, text, before, after) => {
  expect(checkedRow(name, text, before)).toEqual(after)
})
