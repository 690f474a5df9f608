import { computed, watchEffect } from 'vue'
import { oneAtATime } from '@/common/oneAtATime'
import { chooseLine } from '@/platform/overlays/ask'
import { usePage } from '@/platform/pages/usePage'

export interface MenuLine {
  text: string
  /** can't be undone */
  danger?: boolean
  /** says before the menu opens that nothing in it can be chosen; asked only of a line that stands alone */
  refuse?: () => boolean
  run: () => unknown
}

/**
 * The menu behind the title bar's button, which shows as long as there are lines. A page with a bar of its
 * own draws the button itself, with `open` behind it, while `offered` holds lines.
 */
export function useTitleMenu(lines: () => (MenuLine | false | undefined)[]) {
  const page = usePage()
  const offered = computed(() => lines().filter((line) => !!line))
  watchEffect(() => page.setButton(offered.value.length ? 'menu' : undefined))

  const open = oneAtATime(async () => {
    const given = offered.value
    if (given.length && !(given.length === 1 && given[0].refuse?.())) await given[await chooseLine(given)]?.run()
  })
  page.onTitleButton(open)
  return { offered, open }
}
