import { computed, watchEffect } from 'vue'
import { chooseLine } from '@/platform/ask'
import { usePage } from '@/platform/usePage'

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

  let running = false
  async function open() {
    const given = offered.value
    if (running || !given.length || (given.length === 1 && given[0].refuse?.())) return
    running = true
    try {
      await given[await chooseLine(given)]?.run()
    } finally {
      running = false
    }
  }
  page.onTitleButton(open)
  return { offered, open }
}
