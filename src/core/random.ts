export const randomHex = (bytes: number) =>
  Array.from(crypto.getRandomValues(new Uint8Array(bytes)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** A version-4 UUID. The browser's own function exists on https pages only. */
export function randomUuid() {
  const variant = '89ab'[Math.floor(Math.random() * 4)]
  return randomHex(16).replace(/^(.{8})(.{4}).(.{3}).(.{3})/, `$1-$2-4$3-${variant}$4-`)
}
