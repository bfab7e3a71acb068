/** JPEG, HEIC and WebP. Phones take no photos as PNG, whose checksums would have to follow. */
const PHOTO = /^(?:\xff\xd8\xff|.{4}ftyp(?:hei|mif)|RIFF.{4}WEBP)/s
/** Read at once: a phone has no memory for many whole photos. */
const STEP = 1_048_576
const LONGEST_BLOCK = 65_540

/** EXIF begins with its byte order, XMP names the position in words. */
const TRACES = /II\*\0|MM\0\*|(?:Latitude|Longt?itude)(?:=["']|>)([^"'<]+)/g
const GPS = 0x8825
const ENTRY_BYTES = 12
/** Of each type that a value may have, by its number. */
const VALUE_BYTES = [NaN, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8]

interface Span {
  start: number
  end: number
}

const textOf = (bytes: Uint8Array) => new TextDecoder('latin1').decode(bytes)

/** Where the position stands: in a directory of its own, and elsewhere where values don't fit into their entries. */
function gpsSpans(exif: DataView): Span[] {
  const isLittleEndian = exif.getUint8(0) === 0x49
  const short = (at: number) => exif.getUint16(at, isLittleEndian)
  const long = (at: number) => exif.getUint32(at, isLittleEndian)
  const directoryAt = (start: number) => {
    const entries = Array.from({ length: short(start) }, (_, index) => start + 2 + ENTRY_BYTES * index)
    return { start, end: start + 2 + ENTRY_BYTES * entries.length, entries }
  }

  const main = directoryAt(long(4))
  const pointer = main.entries.find((entry) => short(entry) === GPS)
  if (!pointer) return []
  const position = directoryAt(long(pointer + 8))
  const values = position.entries.map((entry) => {
    const length = long(entry + 4) * VALUE_BYTES[short(entry + 2)]!
    const start = length <= 4 ? entry + 8 : long(entry + 8)
    return { start, end: start + length }
  })
  // A value that was never written may point anywhere, also to what tells which side is up.
  const isApart = ({ start, end }: Span) => start >= 8 && (end <= main.start || start >= main.end)
  return [position, ...values].filter((span) => isApart(span) && span.end <= exif.byteLength)
}

/** The blocks of a JPEG that hold EXIF or XMP, also those of a second picture: no compressed picture has their mark. */
function metadataOf(jpeg: Uint8Array<ArrayBuffer>) {
  const blocks: (typeof jpeg)[] = []
  for (let at = jpeg.indexOf(0xff); at >= 0; at = jpeg.indexOf(0xff, at + 1)) {
    if (jpeg[at + 1] === 0xe1) blocks.push(jpeg.subarray(at + 4, at + 2 + jpeg[at + 2]! * 256 + jpeg[at + 3]!))
  }
  return blocks
}

/** What to put where, counted from the beginning of the block's buffer. */
function blanksFor(block: Uint8Array<ArrayBuffer>) {
  return [...textOf(block).matchAll(TRACES)].flatMap(({ index, 0: trace, 1: words }) => {
    const start = block.byteOffset + index
    const end = start + trace.length
    if (words) return { start: end - words.length, end, blank: 0x20 }
    try {
      const exif = new DataView(block.buffer, start, Math.min(LONGEST_BLOCK, block.length - index))
      return gpsSpans(exif).map((span) => ({ start: start + span.start, end: start + span.end, blank: 0 }))
    } catch {
      // It points outside itself, or only looks like EXIF.
      return []
    }
  })
}

/**
 * The photo without the place where it was taken. Only that is blanked: the rest stays as it is and where it is, the
 * picture, the file's size and which side is up.
 */
export async function withoutPosition(photo: File) {
  const read = async (start: number, end: number) => new Uint8Array(await photo.slice(start, end).arrayBuffer())
  const beginning = textOf(await read(0, 16))
  if (!PHOTO.test(beginning)) return photo

  const blanks: ReturnType<typeof blanksFor> = []
  for (let offset = 0; offset < photo.size; offset += STEP) {
    const bytes = await read(offset, offset + STEP + LONGEST_BLOCK)
    const blocks = beginning.startsWith('\xff') ? metadataOf(bytes) : [bytes]
    for (const { start, end, blank } of blocks.flatMap(blanksFor))
      blanks.push({ start: offset + start, end: offset + end, blank })
  }

  const parts: BlobPart[] = []
  let done = 0
  for (const { start, end, blank } of blanks.sort((one, other) => one.start - other.start)) {
    if (end <= done) continue
    parts.push(photo.slice(done, Math.max(done, start)), new Uint8Array(end - Math.max(done, start)).fill(blank))
    done = end
  }
  return done ? new File([...parts, photo.slice(done)], photo.name, photo) : photo
}
