import { askPermission } from './askPermission'

/** Order pages open whatever the user answers; what needs the place deals with its absence. */
export async function openWithLocationConsent(open: () => unknown) {
  await askPermission('orderPages')
  await open()
}
