export const bytesToBase64 = (bytes: Uint8Array) =>
  btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))

export const toBase64 = (text: string) => bytesToBase64(new TextEncoder().encode(text))

/** For use inside an address: other characters for "+" and "/", and no padding. */
export const toUrlSafeBase64 = (text: string) =>
  toBase64(text).replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, '')
