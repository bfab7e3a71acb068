import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { sha256 } from '@noble/hashes/sha2.js'

const toBytes = (text: string) => new TextEncoder().encode(text)

const bytesToBase64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes))

export const toBase64 = (text: string) => bytesToBase64(toBytes(text))

/** For use inside an address: other characters for "+" and "/", and no padding. */
export const toUrlSafeBase64 = (text: string) =>
  toBase64(text).replace(/\+/g, '-').replace(/\//g, '_').replace(/=+$/, '')

// The browser's own functions exist on https pages only.
const signWith = (hash: typeof sha1 | typeof sha256) => (key: string, message: string) =>
  bytesToBase64(hmac(hash, toBytes(key), toBytes(message)))

/** Signatures as Base64 text. */
export const hmacSha1 = signWith(sha1)
export const hmacSha256 = signWith(sha256)

export const randomHex = (bytes: number) =>
  Array.from(crypto.getRandomValues(new Uint8Array(bytes)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** A version-4 UUID: all random but for the version and the variant. */
export function randomUuid() {
  const variant = '89ab'[Math.floor(Math.random() * 4)]
  return randomHex(16).replace(/^(.{8})(.{4}).(.{3}).(.{3})/, `$1-$2-4$3-${variant}$4-`)
}
