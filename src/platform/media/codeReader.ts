import { BarcodeDetector, prepareZXingModule } from 'barcode-detector/ponyfill'
import reader from 'zxing-wasm/reader/zxing_reader.wasm?url'

prepareZXingModule({ overrides: { locateFile: () => reader } })
const detector = new BarcodeDetector({ formats: ['qr_code'] })

const canvas = document.createElement('canvas')
const pen = canvas.getContext('2d', { willReadFrequently: true })!

/** The text of the first QR code in the middle of the picture, if there is one. */
export async function readCode(video: HTMLVideoElement): Promise<string | undefined> {
  const { videoWidth, videoHeight } = video
  const side = Math.min(videoWidth, videoHeight)
  if (!side) return undefined
  canvas.width = canvas.height = Math.min(side, 800)
  pen.drawImage(video, (videoWidth - side) / 2, (videoHeight - side) / 2, side, side, 0, 0, canvas.width, canvas.height)
  return (await detector.detect(canvas))[0]?.rawValue
}
