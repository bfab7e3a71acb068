/*
 * Checks that a picture button's width follows from its height and the picture's proportions.
 */
import { expect, test } from 'vitest'
import { buttonLook } from './buttonLook'

// In '0:2' the zero counts as 1, so 80 × 1 / 2 is 40; the last case prefers the file's own 200 by
// 100 to the ratio.
test.each<[{ ratio?: string; width?: number; height?: number }, string, number]>([
  [{ ratio: '3:1' }, 'large', 240],
  [{ ratio: '0:2' }, 'large', 40],
  [{}, 'huge', 64],
  [{ ratio: '3:1', width: 200, height: 100 }, 'small', 96],
])('a button takes the shape of its picture: %j in size %s', ({ ratio, ...file }, size, width) => {
  const look = buttonLook({ bgImg: { ratio, image: [{ ossKey: 'popup/button.png', ...file }] } }, { size })
  expect(look.width).toBe(`calc(${width} * var(--rpx))`)
})
