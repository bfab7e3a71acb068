/*
 * Turns pointer and wheel events on the stage into moves of the crop view. The fingers that are
 * down are kept by pointer id; the grip before and after each move gives the shift and growth,
 * which `moveView` applies within its limits. Nothing moves until `show` has given the size of a
 * picture.
 */
import { shallowRef, type Ref } from 'vue'
import { coveringView, moveView, type CropView, type Point } from './cropView'

/** Where the picture lies below the box: one finger moves it, two fingers or the wheel scale it. */
export function useCropView(stage: Ref<HTMLElement | null>) {
  const size = shallowRef({ width: 0, height: 0 })
  const view = shallowRef<CropView>({ x: 0, y: 0, scale: 1 })
  const fingers = new Map<number, Point>()

  // Measured from the middle of the stage, while a view is measured from the middle of the box:
  // the two middles must coincide.
  function pointOf({ clientX, clientY }: MouseEvent): Point {
    const { left, top, width, height } = stage.value!.getBoundingClientRect()
    return { x: clientX - left - width / 2, y: clientY - top - height / 2 }
  }

  /** Middle and spread of the fingers on the picture. */
  function grip() {
    // With one finger `b` is `a`: the middle is that finger, and the spread of 0 becomes 1, so the
    // growth is 1 / 1. Fingers after the second are ignored.
    const [a, b = a] = [...fingers.values()] as [Point, Point?]
    return { middle: { x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 }, spread: Math.hypot(a.x - b.x, a.y - b.y) || 1 }
  }

  function move(from: Point, to: Point, growth: number) {
    if (size.value.width) view.value = moveView(view.value, size.value, from, to, growth)
  }

  const lift = ({ pointerId }: PointerEvent) => void fingers.delete(pointerId)

  const listeners = {
    pointerdown(event: PointerEvent) {
      stage.value!.setPointerCapture(event.pointerId)
      fingers.set(event.pointerId, pointOf(event))
    },
    pointermove(event: PointerEvent) {
      // A mouse also moves with no button down, and is then not in the map.
      if (!fingers.has(event.pointerId)) return
      const before = grip()
      fingers.set(event.pointerId, pointOf(event))
      const now = grip()
      move(before.middle, now.middle, now.spread / before.spread)
    },
    pointerup: lift,
    pointercancel: lift,
    wheel(event: WheelEvent) {
      event.preventDefault()
      const point = pointOf(event)
      // A `deltaY` of -300 doubles the scale and 300 halves it, while the point under the cursor
      // stays put.
      move(point, point, 2 ** (-event.deltaY / 300))
    },
  }

  return {
    size,
    view,
    listeners,
    /** Begins with a picture that just covers the box. */
    show(width: number, height: number) {
      size.value = { width, height }
      // A width of 0 has no covering scale; the old view stays, and `move` does nothing.
      if (width) view.value = coveringView(size.value)
    },
  }
}
