import { expect, it } from 'vitest'
import { moveStrokes } from './strokes'

const upright = { width: 390, height: 794 }
const turned = { width: 794, height: 390 }
const stroke = (x: number, y: number) =>
  [{ points: [{ x, y, time: 0, pressure: 0 }], penColor: 'black' }] as Parameters<typeof moveStrokes>[0]
const place = (strokes: ReturnType<typeof stroke>) => strokes[0]!.points[0]

it('keeps a signature readable when the phone is turned', () => {
  // Near the top right corner begins the line of someone who holds the phone on its side.
  expect(place(moveStrokes(stroke(380, 20), upright, turned))).toMatchObject({ x: 20, y: 10 })
  expect(place(moveStrokes(stroke(20, 10), turned, upright))).toMatchObject({ x: 380, y: 20 })
})

it('shrinks it with the frame', () => {
  expect(place(moveStrokes(stroke(20, 10), turned, { width: 397, height: 300 }))).toMatchObject({ x: 10, y: 5 })
})
