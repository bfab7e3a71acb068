/**
 * Synthesises mono 8-bit WAV audio and keeps one result for each length. talkSound looks in the
 * map first and otherwise has record write the header and then one byte per sample computed by
 * voices. Callers that ask for the same length share one array, so none of them may change its
 * bytes.
 */
const RATE = 8000
const HEADER = 44
const SILENCE = 128

/** Two people on the telephone, without words: who speaks changes every few seconds, syllable after syllable. */
function voices(second: number) {
  const pitch = Math.sin(second / 2.2) > 0 ? 115 : 205
  const syllable = Math.max(0, Math.sin(second * 19)) * Math.max(0, Math.sin(second * 2.3) + 0.6)
  const wave = (harmonic: number) => Math.sin(2 * Math.PI * pitch * harmonic * second) / harmonic
  return (wave(1) + wave(2) + wave(3)) * syllable * 18
}

const sounds = new Map<number, Uint8Array<ArrayBuffer>>()

/** The recording of a call, as a WAV file. */
export function talkSound(seconds: number) {
  const sound = sounds.get(seconds) ?? record(seconds)
  sounds.set(seconds, sound)
  return sound
}

function record(seconds: number) {
  const length = seconds * RATE
  const bytes = new Uint8Array(HEADER + length)
  const view = new DataView(bytes.buffer)
  const write = (at: number, text: string) => bytes.set(new TextEncoder().encode(text), at)
  write(0, 'RIFF')
  view.setUint32(4, HEADER - 8 + length, true)
  write(8, 'WAVEfmt ')
  view.setUint32(16, 16, true)
  view.setUint16(20, 1, true)
  view.setUint16(22, 1, true)
  view.setUint32(24, RATE, true)
  view.setUint32(28, RATE, true)
  view.setUint16(32, 1, true)
  view.setUint16(34, 8, true)
  write(36, 'data')
  view.setUint32(40, length, true)
  // Samples are unsigned around 128. The harmonics sum to less than 1 + 1/2 + 1/3 and the syllable
  // factor is at most 1.6, so the swing stays below 1.84 × 1.6 × 18 ≈ 53 and no byte wraps.
  for (let at = 0; at < length; at++) bytes[HEADER + at] = SILENCE + voices(at / RATE)
  return bytes
}
