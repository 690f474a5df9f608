import { isPhone } from '@/common/format/checks'

export type RowName = 'phone' | 'name' | 'password'

export interface RowState {
  tip: string
  /** shown in red */
  wrong: boolean
}

const isAccountName = (text: string) => /^[A-Za-z0-9_-]{4,16}$/.test(text)

const isMixedPassword = (text: string) =>
  text.length >= 6 && [/\d/, /[A-Z]/, /[a-z]/, /[!@#$%^&*? ]/].every((kind) => kind.test(text))

const rows: Record<RowName, { empty: string; valid: (text: string) => boolean; tip?: string }> = {
  phone: { empty: '手机号不能为空', valid: isPhone },
  name: { empty: '账号名不能为空', valid: isAccountName, tip: '账号名格式错误' },
  password: { empty: '密码不能为空', valid: isMixedPassword, tip: '密码格式错误' },
}

/** What a row shows after a check. A malformed phone number is told in passing and leaves its row as it was. */
export function checkedRow(name: RowName, text: string, before: RowState): RowState {
  const { empty, valid, tip } = rows[name]
  if (!text) return { tip: empty, wrong: true }
  if (valid(text)) return { tip: '', wrong: false }
  return { ...before, tip: tip ?? before.tip }
}
