/*
 * Holds centre and zoom in one shallow ref, which gestures and glides replace as a whole. Pointer
 * positions are counted from the middle of the element; `move` shifts and scales the centre in
 * projected pixels and turns it back into a position. `settled` is called when a drag ends or the
 * wheel has rested, while `glideTo` reports nothing. Call it during a component's setup, as it
 * registers an unmount hook.
 */
import { onUnmounted, shallowRef, type Ref } from 'vue'
import { project, unproject, type Point, type Position } from './projection'

const CLOSEST = 19
const FARTHEST = 3
const GLIDE_MS = 240
/** A finger that moves less is tapping. */
const TAP_PX = 5
const WHEEL_REST_MS = 200

interface Camera {
  center: Position
  zoom: number
}

const middleOf = (points: Point[]): Point => ({
  x: points.reduce((sum, { x }) => sum + x, 0) / points.length,
  y: points.reduce((sum, { y }) => sum + y, 0) / points.length,
})
/**
 * One finger has no spread; the constant 1 makes the ratio in `pointermove` 1, so it moves the map
 * without zooming.
 */
const spreadOf = ([a, b]: Point[]) => (a && b ? Math.hypot(a.x - b.x, a.y - b.y) : 1)

/** What part of the world is in sight, moved by one finger, two fingers or the wheel. */
export function useMapCamera(element: Ref<HTMLElement | null>, start: Camera, settled: (camera: Camera) => void) {
  const camera = shallowRef(start)
  const fingers = new Map<number, Point>()
  let grabbed = false
  let glide = 0
  let wheelRest: ReturnType<typeof setTimeout> | undefined

  /** The point's distance from the middle of the map. */
  function fromMiddle({ x, y }: Point): Point {
    const box = element.value!.getBoundingClientRect()
    return { x: x - box.left - box.width / 2, y: y - box.top - box.height / 2 }
  }

  /** Moves what lies under `from` to `to` and grows it there. */
  function move(from: Point, to: Point, growth = 1) {
    const { center, zoom } = camera.value
    const next = Math.min(CLOSEST, Math.max(FARTHEST, zoom + Math.log2(growth)))
    // Taken from the clamped zoom, not from `growth`: at zoom 19 a further pinch gives scale 1 and
    // only moves the map.
    const scale = 2 ** (next - zoom)
    const middle = project(center, zoom)
    // With the middle at x 1000, `from` 30, `to` -90 and scale 1, the new middle is 1120, and the
    // place at 1030 now lies 90 px left of it.
    const moved = { x: (middle.x + from.x) * scale - to.x, y: (middle.y + from.y) * scale - to.y }
    camera.value = { center: unproject(moved, next), zoom: next }
  }

  function glideTo(target: Camera) {
    cancelAnimationFrame(glide)
    const { center, zoom } = camera.value
    const begun = performance.now()
    const step = (now: number) => {
      // A frame's time stamp may lie before `begun`, hence the lower bound of 0.
      const share = Math.min(1, Math.max(0, (now - begun) / GLIDE_MS))
      const eased = 1 - (1 - share) ** 3
      const between = (from: number, to: number) => from + (to - from) * eased
      camera.value = {
        center: {
          longitude: between(center.longitude, target.center.longitude),
          latitude: between(center.latitude, target.center.latitude),
        },
        zoom: between(zoom, target.zoom),
      }
      if (share < 1) glide = requestAnimationFrame(step)
    }
    step(begun)
  }
  onUnmounted(() => cancelAnimationFrame(glide))

  function onPointerup(event: PointerEvent) {
    fingers.delete(event.pointerId)
    // For touch, `pointerleave` follows `pointerup`; `grabbed` is false by then, so `settled` is
    // not called twice.
    if (fingers.size || !grabbed) return
    grabbed = false
    settled(camera.value)
  }

  const listeners = {
    pointerdown(event: PointerEvent) {
      // A glide still running would overwrite the drag with its next frame.
      cancelAnimationFrame(glide)
      fingers.set(event.pointerId, fromMiddle({ x: event.clientX, y: event.clientY }))
    },
    pointermove(event: PointerEvent) {
      const before = fingers.get(event.pointerId)
      if (!before) return
      const point = fromMiddle({ x: event.clientX, y: event.clientY })
      // `before` stays where the finger came down until the drag begins, so slow small steps add
      // up to the threshold.
      if (!grabbed && Math.hypot(point.x - before.x, point.y - before.y) < TAP_PX) return
      // From here on the taps of markers below the finger are off.
      if (!grabbed) element.value!.setPointerCapture(event.pointerId)
      grabbed = true
      const old = [...fingers.values()]
      // Setting a key that exists keeps its place in the map, so `old` and `now` list the fingers
      // in the same order.
      fingers.set(event.pointerId, point)
      const now = [...fingers.values()]
      move(middleOf(old), middleOf(now), spreadOf(now) / spreadOf(old))
    },
    pointerup: onPointerup,
    pointercancel: onPointerup,
    pointerleave: onPointerup,
    wheel(event: WheelEvent) {
      event.preventDefault()
      const point = fromMiddle({ x: event.clientX, y: event.clientY })
      // A `deltaY` of -300 doubles the scale, one zoom level, around the place under the pointer.
      move(point, point, 2 ** (-event.deltaY / 300))
      clearTimeout(wheelRest)
      wheelRest = setTimeout(() => settled(camera.value), WHEEL_REST_MS)
    },
  }

  return { camera, glideTo, listeners }
}
