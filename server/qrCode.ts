import { encode } from 'uqr'
import type { StoredFile } from './database.ts'

/** A code that leads to the text. Like a mini program's it is whole within its circle: posters cut the corners off. */
export function drawCode(text: string): StoredFile {
  const { data, size } = encode(text, { ecc: 'M', border: 0 })
  const side = Math.ceil(size * Math.SQRT2) + 2
  const start = (size - side) / 2
  const dots = data.flatMap((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : '')))
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="500" height="500" viewBox="${start} ${start} ${side} ${side}" shape-rendering="crispEdges"><path fill="#fff" d="M${start} ${start}h${side}v${side}h-${side}z"/><path d="${dots.join('')}"/></svg>`
  return { type: 'image/svg+xml', bytes: new TextEncoder().encode(picture) }
}
