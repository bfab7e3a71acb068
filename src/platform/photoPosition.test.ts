// @vitest-environment node
import { expect, it } from 'vitest'
import { exifOf, GPS_START } from '@/test/exif'
import { withoutPosition } from './photoPosition'

const JPEG = '\xff\xd8'
const HEIC = '\0\0\0\x18ftypheic'
/** What follows it lies across the end of the first part that is read. */
const BETWEEN = '\0'.repeat(1_048_450)
/**
 * Follows the metadata in each photo, so that a change beyond the position would show up in the
 * comparison.
 */
const PICTURE = '\xff\xdapicture'.repeat(50)

type Part = string | Uint8Array
/**
 * Latin-1 turns each character up to \xff into exactly one byte; UTF-8 would make two of "\xff"
 * and spoil the markers.
 */
const bytesOf = (parts: Part[]) =>
  Buffer.concat(parts.map((part) => (typeof part === 'string' ? Buffer.from(part, 'latin1') : part)))
const fileOf = (parts: Part[]) => new File([bytesOf(parts)], 'IMG_0001.jpg', { type: 'image/jpeg' })

/** Metadata as it stands in a JPEG. */
function block(...parts: Part[]) {
  const bytes = bytesOf(['\xff\xe1\0\0', ...parts])
  // The length of a JPEG segment counts its own two bytes but not the marker. With ten bytes of
  // content the block has 14 bytes, and 12 is written at offset 2.
  bytes.writeUInt16BE(bytes.length - 2, 2)
  return bytes
}

const exif = exifOf()
const bigEndian = exifOf(false)
/**
 * Zeros are written into a copy, because the same metadata serves several cases. Without an end
 * they run to the last byte.
 */
const blankIn = (bytes: Uint8Array<ArrayBuffer>, end?: number) => bytes.slice().fill(0, GPS_START, end)
/** Its value would follow. */
const DIRECTORY_END = 64
/**
 * Clears bytes 60 to 63, the last four of the directory, and leaves what comes after it.
 */
const unwritten = exif.slice().fill(0, DIRECTORY_END - 4, DIRECTORY_END)
/**
 * Keeps the directory whole but drops the values behind it.
 */
const cut = exif.slice(0, DIRECTORY_END)

// Each row gives a name, the parts of the photo as taken and the parts expected after blanking.
// Replacements keep the length: "30,12.425N" becomes ten spaces and "120°" four, so nothing behind
// them moves. In the case of the unwritten value, blanking must stop at the end of the directory.
it.each<[string, Part[], Part[]]>([
  ['a JPEG', [JPEG, block('Exif\0\0', exif), PICTURE], [JPEG, block('Exif\0\0', blankIn(exif)), PICTURE]],
  ['a HEIC', [HEIC, bigEndian, PICTURE], [HEIC, blankIn(bigEndian), PICTURE]],
  [
    'XMP, whatever stands there',
    [JPEG, block('exif:GPSLatitude="30,12.425N" tiff:Orientation="6" <Longitude>120°</Longitude>'), PICTURE],
    [JPEG, block('exif:GPSLatitude="          " tiff:Orientation="6" <Longitude>    </Longitude>'), PICTURE],
  ],
  [
    'a second picture in the file',
    [JPEG, block(exif), BETWEEN, block(bigEndian), PICTURE],
    [JPEG, block(blankIn(exif)), BETWEEN, block(blankIn(bigEndian)), PICTURE],
  ],
  [
    'a photo with a value that was never written',
    [JPEG, block(unwritten), PICTURE],
    [JPEG, block(blankIn(unwritten, DIRECTORY_END)), PICTURE],
  ],
  ['a photo with a value that was cut off', [JPEG, block(cut), PICTURE], [JPEG, block(blankIn(cut)), PICTURE]],
])('blanks the position in %s and nothing else', async (_, taken, sent) => {
  const photo = await withoutPosition(fileOf(taken))
  // Compares the whole file, so a shifted or additional changed byte fails too.
  expect(bytesOf(sent).equals(Buffer.from(await photo.arrayBuffer()))).toBe(true)
  expect(photo).toMatchObject({ name: 'IMG_0001.jpg', type: 'image/jpeg' })
})

// Nothing may be blanked here: the first file holds complete metadata but does not start as a
// photo, and the second ends its metadata just where the position would begin.
it.each<[string, Part[]]>([
  ['a document with a photo in it', ['%PDF-1.7', block(exif)]],
  ['a photo whose position was cut off', [JPEG, block(exif.slice(0, GPS_START)), PICTURE]],
])('leaves %s as it is', async (_, parts) => {
  const file = fileOf(parts)
  // Expects the very same File object, not an equal copy.
  expect(await withoutPosition(file)).toBe(file)
})
