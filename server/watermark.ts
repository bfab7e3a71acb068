/*
 * Turns a picture into an SVG that embeds it and lays the marks over it. Each mark found in the
 * steps becomes a text or an image element, placed from the lower right corner.
 */
import { imageSize } from 'image-size'
import type { StoredFile } from './database.ts'

/** A code or a text, with its place from the lower right corner. */
const MARK = /watermark,(image|text)_([\w-]+)(?:,type_[\w-]+,size_(\d+),color_(\w+))?[^/]*,x_(\d+),y_(\d+)/g

const dataUrl = ({ type, bytes }: StoredFile) => `data:${type};base64,${Buffer.from(bytes).toString('base64')}`

/** A picture with the marks that its address asks for, as the storage service draws them. */
export function drawWatermark(
  picture: StoredFile,
  steps: string,
  find: (key: string) => StoredFile | undefined,
): StoredFile {
  const { width, height } = imageSize(picture.bytes)
  const marks = Array.from(steps.matchAll(MARK), ([, kind, encoded = '', size, color, x, y]) => {
    // On a picture 1000 wide, `x_20` gives 980; with `text-anchor="end"` a text ends there.
    const [right, bottom] = [width - Number(x), height - Number(y)]
    const operand = Buffer.from(encoded, 'base64url').toString()
    if (kind === 'text') {
      // Either character would break the SVG's markup.
      const text = operand.replace(/[<&]/g, '')
      return `<text x="${right}" y="${bottom}" font-size="${size}" fill="#${color}">${text}</text>`
    }
    const code = find(operand.split('?')[0]!)
    if (!code) return ''
    // `p_` is a percentage of the code's own width: 200 with `p_50` gives 100; without it the full
    // width stays.
    const side = (imageSize(code.bytes).width * Number(/p_(\d+)/.exec(operand)?.[1] ?? 100)) / 100
    return `<image x="${right - side}" y="${bottom - side}" width="${side}" href="${dataUrl(code)}"/>`
  })
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" text-anchor="end"><image width="${width}" href="${dataUrl(picture)}"/>${marks.join('')}</svg>`
  return { type: 'image/svg+xml', bytes: new TextEncoder().encode(drawing) }
}
