import { readdirSync } from 'node:fs'
import { basename, join } from 'node:path'
import sharp from 'sharp'

const blue = '#288EFF'
const drawing = 'public/icon.svg'

/** The part of a picture's shorter side that the drawing takes. */
const shares = [
  // Launchers cut the outer third of a foreground away, as they like it.
  [/^ic_launcher_foreground/, 2 / 3],
  [/^(ic_launcher|AppIcon)/, 1],
  // Of the square only a phone's narrow middle is seen.
  [/^splash/, 1 / 4],
]

async function draw(file, share) {
  const { width, height } = await sharp(file).metadata()
  const side = Math.round(Math.min(width, height) * share)
  const icon = await sharp(drawing, { density: (72 * side) / 512 }).resize(side, side).png().toBuffer()
  const picture = await sharp({ create: { width, height, channels: 3, background: blue } }).composite([{ input: icon }]).png().toBuffer()
  // The App Store takes no icon that could be seen through.
  if (!file.includes('_round')) return sharp(picture).removeAlpha().png().toFile(file)
  const circle = Buffer.from(`<svg width="${width}" height="${height}"><circle cx="50%" cy="50%" r="50%"/></svg>`)
  return sharp(picture).ensureAlpha().composite([{ input: circle, blend: 'dest-in' }]).png().toFile(file)
}

/** Draws each icon and splash below a folder anew, in its own size, from the app's drawing. */
export async function drawPictures(folder) {
  const files = readdirSync(folder, { recursive: true }).filter((name) => name.endsWith('.png'))
  for (const name of files) {
    const share = shares.find(([pattern]) => pattern.test(basename(name)))?.[1]
    if (share) await draw(join(folder, name), share)
  }
}
