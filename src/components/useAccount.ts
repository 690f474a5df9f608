import { shallowRef } from 'vue'
import { onChange } from '@/common/changes'
import { readAccount } from '@/common/server/session'
import { usePage } from '@/platform/pages/usePage'

/** The signed-in account for a page that shows it, also when a change of it is answered late. */
export function useAccount() {
  const account = shallowRef(readAccount())
  const read = () => (account.value = readAccount())
  usePage().onShow(read)
  onChange('account', read)
  return account
}
