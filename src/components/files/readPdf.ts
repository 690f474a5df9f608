import type { PDFDocumentProxy } from 'pdfjs-dist'
// The usual build runs only in this year's web views.
import { getDocument, GlobalWorkerOptions } from 'pdfjs-dist/legacy/build/pdf.mjs'
// oxlint-disable-next-line import/default -- the bundler gives its address
import worker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url'

GlobalWorkerOptions.workerSrc = worker

/** Signs of Chinese fonts that a document names without bringing them. */
const signTables = import.meta.glob<string>('/node_modules/pdfjs-dist/cmaps/{Adobe-GB1,GB,Uni}*.bcmap', { query: '?url', import: 'default', eager: true })

class SignTables {
  async fetch({ filename }: { filename: string }) {
    const address = signTables[`/node_modules/pdfjs-dist/cmaps/${filename}`]
    if (!address) throw new Error(`no such table ${filename}`)
    return new Uint8Array(await (await fetch(address)).arrayBuffer())
  }
}

export const readPdf = async (file: Blob): Promise<PDFDocumentProxy> =>
  getDocument({ data: new Uint8Array(await file.arrayBuffer()), BinaryDataFactory: SignTables, cMapUrl: '/', cMapPacked: true, useWorkerFetch: false, useSystemFonts: true }).promise

const sharpest = 2.5

/** Draws a page as wide as it is shown. */
export async function drawPage(document: PDFDocumentProxy, number: number, canvas: HTMLCanvasElement) {
  const page = await document.getPage(number)
  const { width } = page.getViewport({ scale: 1 })
  const viewport = page.getViewport({ scale: (canvas.clientWidth * Math.min(sharpest, devicePixelRatio * 1.5)) / width })
  canvas.width = viewport.width
  canvas.height = viewport.height
  await page.render({ canvas, viewport }).promise
}
