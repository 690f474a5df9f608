/*
 * Prints time, date and order facts onto the lower part of a photo and gives it back as a new
 * JPEG. `drawPicture` scales the photo first and then hands its pen to `drawMark`, so every
 * measure here refers to the finished canvas.
 */
import { orderKindOf } from '@/domain/orderKinds'
import { drawPicture, loadPicture } from './drawPicture'

/** What an order tells the watermark camera. */
export interface WatermarkFacts {
  /** the order kind's `messageType` */
  orderType: string
  netName: string
  orderNum: string
  userName: string
}

export interface Watermark extends WatermarkFacts {
  phoneTime: string
  address: string
}

const longestSide = 1920

/** Prints the facts onto the photo, in a size that reads the same on every photo. */
export async function stampPhoto(photo: Blob, mark: Watermark) {
  return drawPicture(await loadPicture(photo), {
    // Only shrinks: 4000 by 3000 gets 0.48 and becomes 1920 by 1440, while 800 by 600 stays at 1.
    scale: (width, height) => Math.min(1, longestSide / Math.max(width, height)),
    quality: 0.8,
    over: (pen) => drawMark(pen, mark),
  })
}

function drawMark(pen: CanvasRenderingContext2D, mark: Watermark) {
  const { width, height } = pen.canvas
  // One percent of the shorter side. At 1920 by 1440 it is 14.4, so the small text is 48.96 px
  // high.
  const unit = Math.min(width, height) / 100
  const margin = 4 * unit
  const size = 3.4 * unit
  const line = size * 1.5
  const [date = '', time = ''] = mark.phoneTime.split(' ')
  const labelWidth = size * 3.4
  const font = (points: number, weight = 400) => `${weight} ${points}px "PingFang SC", "Noto Sans CJK SC", "Noto Sans SC", sans-serif`

  // Must be set before `wrap` measures, and match the font in which the rows are drawn later.
  pen.font = font(size, 500)
  const rows = [
    [orderKindOf('messageType', mark.orderType)?.name ?? '工单', mark.orderNum],
    ['网点', mark.netName],
    ['人员', mark.userName],
    ['地点', mark.address],
  ].flatMap(([label = '', text = '']) => wrap(pen, text, width - 2 * margin - labelWidth - 3 * unit).map((part, index) => [index ? '' : label, part]))

  // Worked out from the bottom up: with five lines at 1920 by 1440 it is 1440 - 57.6 - 367.2 - 144
  // = 871.2.
  const top = height - margin - rows.length * line - 10 * unit
  const shade = pen.createLinearGradient(0, top - 8 * unit, 0, height)
  shade.addColorStop(0, 'rgb(0 0 0 / 0%)')
  shade.addColorStop(0.3, 'rgb(0 0 0 / 58%)')
  shade.addColorStop(1, 'rgb(0 0 0 / 72%)')
  pen.fillStyle = shade
  pen.fillRect(0, top - 8 * unit, width, height)

  pen.shadowColor = 'rgb(0 0 0 / 60%)'
  pen.shadowBlur = 0.8 * unit
  pen.fillStyle = '#fff'
  pen.textBaseline = 'alphabetic'
  pen.font = font(8 * unit, 700)
  pen.fillText(time, margin, top + 6 * unit)
  // Measured while the large font is still set, so the date starts clear of the time.
  const afterTime = margin + pen.measureText(time).width + 2.5 * unit
  pen.font = font(size, 500)
  pen.fillText(date, afterTime, top + 6 * unit)
  pen.fillStyle = '#288eff'
  pen.fillRect(margin, top + 10 * unit, 0.7 * unit, rows.length * line - 0.3 * line)

  rows.forEach(([label = '', text = ''], index) => {
    const y = top + 10 * unit + index * line + size
    pen.fillStyle = 'rgb(255 255 255 / 75%)'
    pen.fillText(label, margin + 2.5 * unit, y)
    pen.fillStyle = '#fff'
    pen.fillText(text, margin + 3 * unit + labelWidth, y)
  })
}

/**
 * Breaks between any two characters, as Chinese text has no spaces to break at. Empty text gives
 * no lines, so its label isn't drawn either.
 */
function wrap(pen: CanvasRenderingContext2D, text: string, room: number) {
  const lines: string[] = []
  for (const sign of text) {
    const last = lines.at(-1)
    if (last === undefined || pen.measureText(last + sign).width > room) lines.push(sign)
    else lines[lines.length - 1] = last + sign
  }
  return lines
}
