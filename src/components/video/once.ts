import { topPage } from '@/platform/pages'

let opening = false

/** Lets one way into a camera or the album run at a time; `stays` tells whether the user is still on the page. */
export async function once(action: (stays: () => boolean) => Promise<unknown>) {
  if (opening) return
  opening = true
  const page = topPage.value
  try {
    await action(() => topPage.value === page)
  } finally {
    opening = false
  }
}
