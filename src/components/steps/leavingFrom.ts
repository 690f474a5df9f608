import { pageStack } from '@/platform/pages/pages'
import { usePage } from '@/platform/pages/usePage'

/** How many pages to close so that a document goes with all its steps: from its first page up. */
export function leavingFrom(firstPage: string) {
  const stack = pageStack()
  const at = stack.findLastIndex(({ path }) => path === firstPage)
  return at < 1 ? 1 : stack.length - at
}

/** For a page that follows a document that was just sent: the steps below have done their work, and go with it. */
export function useLeavingFrom(firstPage: string) {
  const page = usePage()
  const leave = () => page.goBack(leavingFrom(firstPage))
  page.onBeforeBack(() => {
    leave()
    return false
  })
  return leave
}
