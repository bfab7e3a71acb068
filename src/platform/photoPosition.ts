/** JPEG, HEIC and WebP. Phones take no photos as PNG, whose checksums would have to follow. */
const PHOTO = /^(?:\xff\xd8\xff|.{4}ftyp(?:hei|mif)|RIFF.{4}WEBP)/s
/** Read at once: a phone has no memory for many whole photos. */
const STEP = 1_048_576
const LONGEST_EXIF = 65_536

/** EXIF begins with its byte order, and comes again for a second picture in the file; XMP names the position in words. */
const TRACES = /II\*\0|MM\0\*|(?:Latitude|Longt?itude)(?:=["']|>)[^"'<]+/g
const GPS = 0x8825
const ENTRY_BYTES = 12
/** Of each type that a value may have, by its number. */
const VALUE_BYTES = [NaN, 1, 1, 2, 4, 8, 1, 1, 2, 4, 8, 4, 8]

/** Where the position stands: in a directory of its own, and behind it where values don't fit into their entries. */
function gpsSpans(exif: DataView) {
  const isLittleEndian = exif.getUint8(0) === 0x49
  const short = (at: number) => exif.getUint16(at, isLittleEndian)
  const long = (at: number) => exif.getUint32(at, isLittleEndian)
  const entriesOf = (directory: number) =>
    Array.from({ length: short(directory) }, (_, index) => directory + 2 + ENTRY_BYTES * index)

  const pointer = entriesOf(long(4)).find((entry) => short(entry) === GPS)
  if (!pointer) return []
  const directory = long(pointer + 8)
  const entries = entriesOf(directory)
  const values = entries.map((entry) => {
    const length = long(entry + 4) * VALUE_BYTES[short(entry + 2)]!
    const start = length <= 4 ? entry + 8 : long(entry + 8)
    return { start, end: start + length }
  })
  return [{ start: directory, end: directory + 2 + ENTRY_BYTES * entries.length }, ...values]
}

/** EXIF up to the end of its position, which is blank now; nothing where none can be read. */
function blankGps(exif: Uint8Array<ArrayBuffer>) {
  let spans: ReturnType<typeof gpsSpans> = []
  try {
    spans = gpsSpans(new DataView(exif.buffer))
  } catch {
    // It points outside itself, or only looks like EXIF.
  }
  const end = Math.max(0, ...spans.map((span) => span.end))
  if (!(end <= exif.length)) return exif.subarray(0, 0)
  for (const span of spans) exif.fill(0, span.start, span.end)
  return exif.subarray(0, end)
}

/**
 * The photo without the place where it was taken. Only that is blanked: the rest stays as it is and where it is, the
 * picture, the file's size and which side is up.
 */
export async function withoutPosition(photo: File) {
  const parts: BlobPart[] = []
  let done = 0
  for (let offset = 0; offset < photo.size; offset += STEP) {
    const bytes = new Uint8Array(await photo.slice(offset, offset + STEP + LONGEST_EXIF).arrayBuffer())
    const text = new TextDecoder('latin1').decode(bytes)
    if (!offset && !PHOTO.test(text)) return photo
    for (const { index, 0: trace } of text.matchAll(TRACES)) {
      const start = offset + index
      if (index >= STEP || start < done) continue
      const isExif = trace.includes('\0')
      const blank = isExif ? blankGps(bytes.slice(index, index + LONGEST_EXIF)) : trace.replace(/\d/g, ' ')
      if (!blank.length) continue
      parts.push(photo.slice(done, start), blank)
      done = start + blank.length
    }
  }
  return done ? new File([...parts, photo.slice(done)], photo.name, photo) : photo
}
