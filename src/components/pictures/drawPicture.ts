export interface Drawing {
  /** part of the picture's width and height that is kept */
  scale: (width: number, height: number) => number
  quality: number
  /** draws over the finished picture */
  over?: (pen: CanvasRenderingContext2D) => void
}

/** Fails when the file is no picture that this phone can read. */
export async function loadPicture(data: Blob) {
  const picture = new Image()
  picture.src = URL.createObjectURL(data)
  try {
    await picture.decode()
    return picture
  } finally {
    URL.revokeObjectURL(picture.src)
  }
}

export async function drawPicture(picture: HTMLImageElement, { scale, quality, over }: Drawing) {
  const { naturalWidth, naturalHeight } = picture
  const part = scale(naturalWidth, naturalHeight)
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(naturalWidth * part))
  canvas.height = Math.max(1, Math.round(naturalHeight * part))
  const pen = canvas.getContext('2d')!
  // A JPEG has no transparency: what lies open would turn black.
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.imageSmoothingQuality = 'high'
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height)
  over?.(pen)
  const data = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', quality))
  if (!data) throw new Error('the picture could not be written')
  return data
}
