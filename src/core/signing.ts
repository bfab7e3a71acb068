import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToBase64 } from './encoding'

const toBytes = (text: string) => new TextEncoder().encode(text)

// The browser's own functions exist on https pages only.
const signWith = (hash: typeof sha1 | typeof sha256) => (key: string, message: string) =>
  bytesToBase64(hmac(hash, toBytes(key), toBytes(message)))

/** Signatures as Base64 text. */
export const hmacSha1 = signWith(sha1)
export const hmacSha256 = signWith(sha256)
