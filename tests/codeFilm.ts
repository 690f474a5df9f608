/*
 * Draws the QR code of a text centred on a single light frame, writes that as an uncompressed Y4M
 * video into a new temporary folder and returns its path.
 */
import { mkdtempSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { encode } from 'uqr'

/** A film for the browser's make-believe camera that shows a QR code. */
export function filmOfCode(text: string) {
  const { data, size } = encode(text, { border: 4 })
  const [width, height] = [640, 480]
  // Whole pixels for each module: a size of 29 gives 16, so 464 pixels, with 88 left and 8 on top.
  const dot = Math.floor(height / size)
  const [left, top] = [(width - size * dot) >> 1, (height - size * dot) >> 1]
  const light = Buffer.alloc(width * height, 235)
  for (let y = 0; y < size * dot; y++) {
    for (let x = 0; x < size * dot; x++) if (data[Math.floor(y / dot)][Math.floor(x / dot)]) light[(y + top) * width + x + left] = 16
  }
  const path = join(mkdtempSync(join(tmpdir(), 'film-')), 'code.y4m')
  writeFileSync(path, Buffer.concat([Buffer.from(`YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420jpeg\nFRAME\n`), light, Buffer.alloc(width * height / 2, 128)]))
  return path
}
