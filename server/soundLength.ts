const text = (bytes: Uint8Array, start: number, end: number) =>
  Buffer.from(bytes.subarray(start, end)).toString('latin1')

/** Where the values begin that follow a mark near the beginning of a file. */
function after(bytes: Uint8Array, mark: string) {
  const at = text(bytes, 0, 4096).indexOf(mark)
  return at < 0 ? undefined : at + mark.length
}

/** How many seconds a WAV, WebM or MP4 file lasts, as it tells itself; 0 when it does not. */
export function soundLength(bytes: Uint8Array) {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength)
  const wav = text(bytes, 0, 4) === 'RIFF' && after(bytes, 'data')
  if (wav) return Math.round(view.getUint32(wav, true) / view.getUint32(28, true))
  // A duration in milliseconds of four or eight bytes.
  const [short, long] = ['\x44\x89\x84', '\x44\x89\x88'].map((mark) => after(bytes, mark))
  if (short) return Math.round(view.getFloat32(short) / 1000)
  if (long) return Math.round(view.getFloat64(long) / 1000)
  const movie = after(bytes, 'mvhd')
  if (!movie) return 0
  const isWide = view.getUint8(movie) === 1
  const scale = view.getUint32(movie + (isWide ? 20 : 12))
  const length = isWide ? Number(view.getBigUint64(movie + 24)) : view.getUint32(movie + 16)
  return Math.round(length / scale)
}
