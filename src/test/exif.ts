/** Where the position begins in what `exifOf` makes. */
export const GPS_START = 38

/** What a phone writes into a photo: that its right side is up, and, from `GPS_START` on, at which latitude it was taken. */
export function exifOf(isLittleEndian = true) {
  const view = new DataView(new ArrayBuffer(92))
  const entry = (at: number, [tag, type, count, value]: [number, number, number, number]) => {
    view.setUint16(at, tag, isLittleEndian)
    view.setUint16(at + 2, type, isLittleEndian)
    view.setUint32(at + 4, count, isLittleEndian)
    if (type === 3) view.setUint16(at + 8, value, isLittleEndian)
    else view.setUint32(at + 8, value, isLittleEndian)
  }
  view.setUint16(0, isLittleEndian ? 0x4949 : 0x4d4d)
  view.setUint16(2, 42, isLittleEndian)
  view.setUint32(4, 8, isLittleEndian)
  view.setUint16(8, 2, isLittleEndian)
  entry(10, [0x0112, 3, 1, 6])
  entry(22, [0x8825, 4, 1, GPS_START])
  view.setUint16(GPS_START, 2, isLittleEndian)
  entry(40, [1, 2, 2, 0x4e00_0000])
  entry(52, [2, 5, 3, 68])
  for (const [index, part] of [30, 1, 12, 1, 2550, 100].entries()) view.setUint32(68 + 4 * index, part, isLittleEndian)
  return new Uint8Array(view.buffer)
}
