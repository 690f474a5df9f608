/**
 * Writes a small PDF by hand: text is wrapped into lines, each page becomes a stream of drawing
 * commands, and the numbered objects are joined with a table of their positions. Text is written
 * as big-endian UTF-16 in hex, 中 as 4e2d, so the whole file stays ASCII and string lengths equal
 * byte lengths. The stream lengths and the table depend on that.
 */
const utf16 = (text: string) => [...Buffer.from(text, 'utf16le').swap16()].map((byte) => byte.toString(16).padStart(2, '0')).join('')

/**
 * 30 Chinese signs at 15 points take 450 of the 535 points right of the margin.
 */
const lineLength = 30
/**
 * The u flag keeps surrogate pairs whole. An empty text still gives one empty line.
 */
const wrapped = (text: string) => text.match(new RegExp(`.{1,${lineLength}}`, 'gu')) ?? ['']

/** A document of a title and paragraphs, a page for each list of them. Its font stays with the reader, as in many office files; Latin signs are half as wide as Chinese ones. */
export function pdf(title: string, pages: string[][]) {
  const sheets = pages.map((paragraphs, place) => {
    const lines = paragraphs.flatMap((text) => [...wrapped(text), '']).map((line) => `<${utf16(line)}> Tj T*`)
    return `BT /F1 22 Tf 60 770 Td <${utf16(place ? `${title}（${place + 1}）` : title)}> Tj /F1 15 Tf 26 TL 0 -44 Td ${lines.join(' ')} ET`
  })
  // Five fixed objects come first, then two for each page: 6 and 7 for the first, 8 and 9 for the
  // second. Another fixed object has to raise this number.
  const first = 6
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${sheets.length} /Kids [${sheets.map((_, place) => `${first + place * 2} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UTF16-H /DescendantFonts [4 0 R] >>',
    '<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 4 >> /DW 1000 /W [1 95 500] /FontDescriptor 5 0 R >>',
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [0 -200 1000 900] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 80 >>',
    ...sheets.flatMap((content, place) => [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Resources << /Font << /F1 3 0 R >> >> /Contents ${first + place * 2 + 1} 0 R >>`,
      `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    ]),
  ]
  let file = '%PDF-1.4\n'
  const places = objects.map((object, place) => {
    const start = file.length
    file += `${place + 1} 0 obj\n${object}\nendobj\n`
    // Entries must be exactly 20 bytes, which is why a space stands before the line break.
    return `${String(start).padStart(10, '0')} 00000 n \n`
  })
  const table = file.length
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}trailer << /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${table}\n%%EOF\n`
  return { type: 'application/pdf', body: Buffer.from(file, 'latin1') }
}
