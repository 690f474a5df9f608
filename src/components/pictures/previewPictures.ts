import { pictureAddress } from '@/common/server/environment'
import { openCard } from '@/platform/overlays/dialogs'
import { fileAddress } from '@/platform/storage/files'

/** Shows the pictures over the whole screen, to swipe and to zoom; the phone's back closes them. */
export async function previewPictures(pictures: string[], index = 0) {
  const [{ default: PicturePreview }, ...images] = await Promise.all([
    import('./PicturePreview.vue'),
    ...pictures.map((path) => fileAddress(pictureAddress(path))),
  ])
  await openCard(PicturePreview, { images, start: index })
}
