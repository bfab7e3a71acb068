/*
 * Checks the geometry of the crop: the square stays within the picture whatever the gestures, and
 * growing keeps the point under the fingers in place.
 */
import { expect, it } from 'vitest'
import { BOX, coveringView, cutOf, moveView } from './cropView'

const MIDDLE = { x: 0, y: 0 }

it.each([
  ['wide', { width: 1600, height: 800 }],
  ['tall', { width: 300, height: 900 }],
  ['smaller than the box', { width: 80, height: 60 }],
])('never cuts beyond the edges of a %s picture', (_, picture) => {
  let view = coveringView(picture)
  // One view runs through all steps, each starting where the last one ended. The growths 0.01 and
  // 50 overshoot the smallest and the largest scale.
  const steps = [
    [MIDDLE, { x: 900, y: -900 }, 1],
    [{ x: 50, y: 50 }, { x: -700, y: 20 }, 3],
    [MIDDLE, MIDDLE, 0.01],
    [{ x: -80, y: 10 }, { x: 400, y: 700 }, 50],
  ] as const
  for (const [from, to, growth] of steps) {
    view = moveView(view, picture, from, to, growth)
    const { left, top, side } = cutOf(view, picture)
    expect(Math.min(left, top)).toBeGreaterThanOrEqual(-0.001)
    expect(left + side).toBeLessThanOrEqual(picture.width + 0.001)
    expect(top + side).toBeLessThanOrEqual(picture.height + 0.001)
  }
})

it('keeps what lies between two fingers between them', () => {
  const picture = { width: 1000, height: 1000 }
  const point = { x: 30, y: -40 }
  // Distance from the picture's middle in its own pixels. At scale 0.2 it is 30 / 0.2 = 150;
  // doubled, `x` becomes -30 and 60 / 0.4 is 150 again.
  const shown = (view: ReturnType<typeof coveringView>) => (point.x - view.x) / view.scale
  const before = coveringView(picture)
  const after = moveView(before, picture, point, point, 2)
  expect(shown(after)).toBeCloseTo(shown(before))
  expect(cutOf(after, picture).side).toBeCloseTo(BOX / after.scale)
})
