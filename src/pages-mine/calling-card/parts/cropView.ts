/** Side of the square that is cut out, in pixels of the screen. */
export const BOX = 200
const MOST_GROWTH = 8

export interface Point {
  x: number
  y: number
}

interface Size {
  width: number
  height: number
}

/** Where the picture lies: its middle seen from the middle of the box, and its scale on the screen. */
export interface CropView extends Point {
  scale: number
}

const within = (value: number, limit: number) => Math.min(limit, Math.max(-limit, value))

/** The scale at which the picture just covers the box. */
const coveringScale = ({ width, height }: Size) => BOX / Math.min(width, height)

export const coveringView = (picture: Size): CropView => ({ x: 0, y: 0, scale: coveringScale(picture) })

/** Moves what lies under `from` to `to` and grows it there. The picture always covers the box. */
export function moveView(view: CropView, picture: Size, from: Point, to: Point, growth = 1): CropView {
  const least = coveringScale(picture)
  const scale = Math.min(least * MOST_GROWTH, Math.max(least, view.scale * growth))
  const stretch = scale / view.scale
  return {
    x: within(to.x - (from.x - view.x) * stretch, (picture.width * scale - BOX) / 2),
    y: within(to.y - (from.y - view.y) * stretch, (picture.height * scale - BOX) / 2),
    scale,
  }
}

/** The square of the picture that lies in the box, in the picture's own pixels. */
export function cutOf({ x, y, scale }: CropView, { width, height }: Size) {
  const side = BOX / scale
  return { left: (width - side) / 2 - x / scale, top: (height - side) / 2 - y / scale, side }
}
