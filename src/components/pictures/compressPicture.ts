import { drawPicture, loadPicture } from './drawPicture'

const largest = 504_800

/** Large photos shrink before they are kept; small ones stay as they are. */
export async function compressPicture(data: Blob) {
  const picture = await loadPicture(data)
  return data.size > largest ? drawPicture(picture, { scale: () => 0.4, quality: 0.1 }) : data
}
