import { oneAtATime } from '@/common/oneAtATime'
import { topPage } from '@/platform/pages/pages'

/** Lets one way into a camera or the album run at a time; `stays` tells whether the user is still on the page. */
export const once = oneAtATime((action: (stays: () => boolean) => Promise<unknown>) => {
  const page = topPage.value
  return action(() => topPage.value === page)
})
