import { pageStack } from '@/platform/pages'

/** How many pages to close so that an application goes with all its steps: from its first page up. */
export function leavingFrom(firstPage: string) {
  const stack = pageStack()
  const at = stack.findLastIndex(({ path }) => path === firstPage)
  return at < 1 ? 1 : stack.length - at
}
