import type { PointGroup } from 'signature_pad'

export interface Size {
  width: number
  height: number
}

/** In a high frame people write with the phone turned on its left side. */
export const isSideways = ({ width, height }: Size) => height > width

/** As the writer sees the frame: always wider than high. */
export const uprightSize = (frame: Size): Size =>
  isSideways(frame) ? { width: frame.height, height: frame.width } : frame

/** Moves what was written in one frame into another, also when the phone was turned in between. */
export function moveStrokes(strokes: PointGroup[], from: Size, to: Size): PointGroup[] {
  const before = uprightSize(from)
  const after = uprightSize(to)
  const scale = Math.min(after.width / before.width, after.height / before.height)
  return strokes.map((stroke) => ({
    ...stroke,
    points: stroke.points.map((point) => {
      const x = (isSideways(from) ? point.y : point.x) * scale
      const y = (isSideways(from) ? from.width - point.x : point.y) * scale
      return { ...point, x: isSideways(to) ? to.width - y : x, y: isSideways(to) ? x : y }
    }),
  }))
}
