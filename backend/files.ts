/*
 * Keeps uploaded pictures in memory and hands them out again, along with sample pictures and
 * documents that are drawn on request. An upload passes through `readMultipart` and then
 * `storePicture`, whose returned `url` is the key under which `storedFile` finds it.
 */
import { randomUUID } from 'node:crypto'
import type { State } from './areas'
import { notFound, svg, type Content } from './http'
import { timeText } from './methods'
import { questions } from './areas/questions'
import { pdf } from './pdf'
import { samplePicture } from './pictures'

/** Everything that the image address hands out, by relative address. Each of them holds "kms". */
export const seed = () => ({
  files: new Map<string, Content>(),
})

const endings: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
  'image/gif': 'gif',
}

export interface UploadForm {
  fields: Record<string, string>
  files: Record<string, { type: string; body: Buffer }>
}

export function storePicture(state: State, { files }: UploadForm, now: Date) {
  const picture = files.img
  // A missing or empty picture stores nothing and gives undefined.
  if (!picture?.body.length) return undefined
  const id = randomUUID()
  // Types outside the table lose their name: image/svg+xml is kept as application/octet-stream and
  // ends in .bin.
  const type = endings[picture.type] ? picture.type : 'application/octet-stream'
  const url = `/kms/upload/${timeText(now).slice(0, 10)}/${id}.${endings[type] ?? 'bin'}`
  state.files.set(url, { type, body: picture.body })
  return { url, id, creatTime: timeText(now) }
}

export function storedFile(state: State, address: string): Content {
  // Other addresses leave `ending` undefined, so no sample is made and only the uploads are
  // searched.
  const [, name = '', ending] = /^\/?kms\/sample\/(.+)\.(svg|pdf)$/.exec(address) ?? []
  const sample = ending === 'pdf' ? pdf(name, [questions[name] ?? ['示例文件']]) : ending && svg(samplePicture(name))
  return state.files.get(address) ?? (sample || notFound)
}

export function readMultipart(body: Buffer, contentType = ''): UploadForm {
  const form: UploadForm = { fields: {}, files: {} }
  const boundary = /boundary="?([^";]+)"?/.exec(contentType)?.[1]
  if (!boundary) return form
  const mark = `\r\n--${boundary}`
  // Every separator but the first follows a line break; adding one in front lets the same mark
  // find them all.
  const bytes = Buffer.concat([Buffer.from('\r\n'), body])
  let start = bytes.indexOf(mark)
  while (start >= 0) {
    const next = bytes.indexOf(mark, start + mark.length)
    // Reached after the closing separator; a part that was cut off is dropped here too.
    if (next < 0) break
    // Skips the line break after the mark and stops before the one that belongs to the next mark,
    // so the content keeps its own last bytes.
    const part = bytes.subarray(start + mark.length + 2, next)
    const gap = part.indexOf('\r\n\r\n')
    const head = part.subarray(0, gap).toString()
    const content = part.subarray(gap + 4)
    // The sign before `name` keeps this from matching inside `filename=`.
    const name = /[; ]name="([^"]*)"/.exec(head)?.[1] ?? ''
    if (/filename=/.test(head)) {
      form.files[name] = { type: /content-type: *([^\r;]+)/i.exec(head)?.[1] ?? '', body: Buffer.from(content) }
    } else form.fields[name] = content.toString()
    start = next
  }
  return form
}
