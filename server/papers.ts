import type { StoredFile } from './database.ts'

const PAGE = { width: 595, height: 842, margin: 64 }
const LINE = 24
const LINES_ON_PAGE = Math.floor((PAGE.height - 2 * PAGE.margin) / LINE)
const FONT = { title: 18, text: 11 }

/**
 * The font's encoding reads big-endian UTF-16, so the bytes of each pair are swapped. Hex also
 * spares escaping brackets and keeps the file plain ASCII.
 */
const inHex = (text: string) => Buffer.from(text, 'utf16le').swap16().toString('hex')

function pageText(lines: string[], isFirst: boolean) {
  const drawn = lines.map((line, index) => {
    const size = isFirst && !index ? FONT.title : FONT.text
    return `/F ${size} Tf <${inHex(line)}> Tj 0 -${LINE} Td`
  })
  return `BT ${PAGE.margin} ${PAGE.height - PAGE.margin} Td ${drawn.join('\n')} ET`
}

/** A paper as a document of its lines, the first of which is its title. Its font is one that every reader brings along. */
export function drawPdf(lines: string[]): StoredFile {
  // A page holds floor(714 / 24) = 29 lines, so 30 lines make two pages, the second without a
  // title.
  const pages = Array.from({ length: Math.ceil(lines.length / LINES_ON_PAGE) }, (_, page) =>
    pageText(lines.slice(page * LINES_ON_PAGE, (page + 1) * LINES_ON_PAGE), !page),
  )
  // Objects 1 to 4 are shared; each page then takes two numbers, itself and its stream: 5 and 6,
  // then 7 and 8.
  const FIRST_PAGE = 5
  const kids = pages.map((_, page) => `${FIRST_PAGE + page * 2} 0 R`)
  const objects = [
    '<</Type/Catalog/Pages 2 0 R>>',
    `<</Type/Pages/Count ${pages.length}/Kids[${kids.join(' ')}]/MediaBox[0 0 ${PAGE.width} ${PAGE.height}]/Resources<</Font<</F 3 0 R>>>>>>`,
    '<</Type/Font/Subtype/Type0/BaseFont/STSong-Light/Encoding/UniGB-UTF16-H/DescendantFonts[4 0 R]>>',
    '<</Type/Font/Subtype/CIDFontType0/BaseFont/STSong-Light/CIDSystemInfo<</Registry(Adobe)/Ordering(GB1)/Supplement 4>>/FontDescriptor<</Type/FontDescriptor/FontName/STSong-Light/Flags 4/FontBBox[-25 -254 1000 880]/ItalicAngle 0/Ascent 880/Descent -120/CapHeight 880/StemV 93>>>>',
    ...pages.flatMap((text, page) => [
      `<</Type/Page/Parent 2 0 R/Contents ${FIRST_PAGE + 1 + page * 2} 0 R>>`,
      `<</Length ${text.length}>>stream\n${text}\nendstream`,
    ]),
  ]
  let file = '%PDF-1.5\n'
  const offsets = objects.map((object, index) => {
    // Counts characters, which equal bytes only while everything written is ASCII.
    const offset = file.length
    file += `${index + 1} 0 obj\n${object}\nendobj\n`
    return offset
  })
  const table = offsets.map((offset) => `${String(offset).padStart(10, '0')} 00000 n \n`).join('')
  file += `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${table}trailer<</Size ${objects.length + 1}/Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF`
  return { type: 'application/pdf', bytes: new TextEncoder().encode(file) }
}

const PICTURE = { width: 420, margin: 32, line: 30, title: 20, text: 15 }

/** The same as a picture, for phones. */
export function drawPicture(lines: string[]): StoredFile {
  const { width, margin, line, title, text } = PICTURE
  const drawn = lines.map((words, index) => {
    const place = `x="${margin}" y="${margin + (index + 0.5) * line}" font-size="${index ? text : title}"`
    // Without these two characters a line can't open a tag or an entity.
    return `<text ${place}>${words.replace(/[<&]/g, '')}</text>`
  })
  const size = `width="${width}" height="${2 * margin + lines.length * line}"`
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" ${size} font-family="sans-serif"><rect width="100%" height="100%" fill="#fff"/>${drawn.join('')}</svg>`
  return { type: 'image/svg+xml', bytes: new TextEncoder().encode(picture) }
}
