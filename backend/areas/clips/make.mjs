// Draws the sample cameras' clips. Run by hand after a change: node backend/areas/clips/make.mjs
// Needs ffmpeg, and Chromium in CHROMIUM.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import { chromium } from '@playwright/test'

const folder = fileURLToPath(new URL('.', import.meta.url))
const rate = 12
const seconds = 10
/**
 * Scene names from the command line; with none given, all scenes are drawn.
 */
const only = process.argv.slice(2)

async function encode(args, pictures) {
  const ffmpeg = spawn('ffmpeg', ['-y', '-loglevel', 'error', ...args], { stdio: ['pipe', 'inherit', 'inherit'] })
  // write() returns false once the pipe's buffer is full. Waiting for drain keeps the pictures
  // from piling up in memory faster than ffmpeg reads them.
  for (const picture of pictures) if (!ffmpeg.stdin.write(picture)) await once(ffmpeg.stdin, 'drain')
  ffmpeg.stdin.end()
  const [code] = await once(ffmpeg, 'close')
  if (code) throw new Error('ffmpeg failed')
}

const browser = await chromium.launch({ executablePath: process.env.CHROMIUM })
const page = await browser.newPage()
// Added as a classic script, so its top-level scenes and drawScene can be reached from
// page.evaluate().
await page.addScriptTag({ content: await readFile(`${folder}scenes.js`, 'utf8') })
const names = await page.evaluate(() => Object.keys(scenes))

for (const name of names.filter((one) => !only.length || only.includes(one))) {
  const pictures = []
  for (let frame = 0; frame < rate * seconds; frame++) {
    const address = await page.evaluate(([scene, time]) => drawScene(scene, time), [name, frame / rate])
    // drawScene returns a data URL; the picture is the base64 part after the comma.
    pictures.push(Buffer.from(address.split(',')[1], 'base64'))
  }
  // The noise is seeded by the scene's place among all names, so a clip sounds the same when only
  // some are drawn.
  const sound = `anoisesrc=color=brown:amplitude=0.12:duration=${seconds}:seed=${names.indexOf(name)},tremolo=f=0.2:d=0.4`
  await encode([
    '-f', 'image2pipe', '-framerate', String(rate), '-i', 'pipe:0', '-f', 'lavfi', '-i', sound,
    '-c:v', 'libvpx-vp9', '-crf', '37', '-b:v', '0', '-g', '36', '-row-mt', '1', '-pix_fmt', 'yuv420p', '-c:a', 'libopus', '-b:a', '14k', '-shortest',
    `${folder}${name}.webm`,
  ], pictures)
  // The still is frame 12 * 4 = 48, four seconds into the clip.
  await encode(['-f', 'image2pipe', '-i', 'pipe:0', '-frames:v', '1', '-quality', '62', `${folder}${name}.webp`], [pictures[rate * 4]])
}
await browser.close()
