// @vitest-environment node
import { expect, it } from 'vitest'
import { exifOf, GPS_START } from '@/test/exif'
import { withoutPosition } from './photoPosition'

const JPEG = '\xff\xd8\xff\xe1'
const HEIC = '\0\0\0\x18ftypheic'
const BETWEEN = '\0'.repeat(1_048_500)
const XMP = 'exif:GPSLatitude="30,12.425N" tiff:Orientation="6"'

const exif = exifOf()
const bigEndian = exifOf(false)
const blankIn = (bytes: Uint8Array<ArrayBuffer>) => bytes.slice().fill(0, GPS_START)

type Part = string | Uint8Array
const bytesOf = (parts: Part[]) =>
  Buffer.concat(parts.map((part) => (typeof part === 'string' ? Buffer.from(part, 'latin1') : part)))
const fileOf = (parts: Part[]) => new File([bytesOf(parts)], 'IMG_0001.jpg', { type: 'image/jpeg' })

it.each<[string, Part[], Part[]]>([
  ['a JPEG', [JPEG, exif, 'picture'], [JPEG, blankIn(exif), 'picture']],
  ['a HEIC', [HEIC, bigEndian, 'picture'], [HEIC, blankIn(bigEndian), 'picture']],
  ['XMP', [JPEG, XMP, 'picture'], [JPEG, XMP.replace('30,12.425N', '  ,  .   N'), 'picture']],
  [
    'a second picture in the file',
    [JPEG, exif, BETWEEN, bigEndian, 'picture'],
    [JPEG, blankIn(exif), BETWEEN, blankIn(bigEndian), 'picture'],
  ],
])('blanks the position in %s and nothing else', async (_, taken, sent) => {
  const photo = await withoutPosition(fileOf(taken))
  expect(bytesOf(sent).equals(Buffer.from(await photo.arrayBuffer()))).toBe(true)
  expect(photo).toMatchObject({ name: 'IMG_0001.jpg', type: 'image/jpeg' })
})

it.each<[string, Part[]]>([
  ['a document with a photo in it', ['%PDF-1.7', exif]],
  ['a photo whose metadata was cut off', [JPEG, exif.slice(0, 80)]],
  ['a photo whose metadata points into the picture', [JPEG, exif.slice(0, GPS_START), 'picture'.repeat(50_000)]],
])('leaves %s as it is', async (_, parts) => {
  const file = fileOf(parts)
  expect(await withoutPosition(file)).toBe(file)
})
