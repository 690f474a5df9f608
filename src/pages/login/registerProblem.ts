import { checkNewPassword } from '@/domain/passwords'

interface Entries {
  phone: string
  password: string
  again: string
}

/** The first thing wrong with the third step; `verified` is the phone that got the code. */
export function registerProblem({ phone, password, again }: Entries, verified: string) {
  if (!phone) return '手机号不能为空'
  if (password && password === again && phone !== verified) return '两次手机号不一致'
  return checkNewPassword(password, again)
}
