import { onScopeDispose } from 'vue'
import { sha256_digest } from '@/common/server/envelope'

/** Of the current password, for the steps that change phone or password. It stands in no address, store or log. */
let digest = ''

export const passwordDigest = () => digest

/** For the step that asks for the password: what it takes is forgotten when that step closes. */
export function usePasswordDigest() {
  onScopeDispose(() => (digest = ''))
  return (password: string) => (digest = sha256_digest(password))
}
