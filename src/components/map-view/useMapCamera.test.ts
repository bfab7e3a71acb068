/*
 * Sends pointer events to the camera and checks by projection which place ends up below a point.
 * The finger tests note a place before the gesture and look for it again after it, so they hold
 * for any centre. `settled` is a spy that tells when the camera reports a finished gesture.
 */
import { describe, expect, it, vi } from 'vitest'
import { createApp, ref } from 'vue'
import { project, unproject } from './projection'
import { useMapCamera } from './useMapCamera'

const westLake = { longitude: 120.1551, latitude: 30.2741 }

function openMap() {
  const element = document.createElement('div')
  // The camera captures the pointer when a drag begins, which a real element outside the document
  // would refuse with an error.
  element.setPointerCapture = () => {}
  const settled = vi.fn()
  let map!: ReturnType<typeof useMapCamera>
  createApp({
    setup() {
      // The element is never attached, so its box is empty at 0,0 and client coordinates already
      // count from the middle.
      map = useMapCamera(ref(element), { center: westLake, zoom: 16 }, settled)
      return () => null
    },
  }).mount(document.createElement('div'))
  const touch = (type: 'pointerdown' | 'pointermove' | 'pointerup', pointerId: number, clientX = 0, clientY = 0) =>
    map.listeners[type](new PointerEvent(type, { pointerId, clientX, clientY }))
  /** What lies at a point, counted from the middle of the map. */
  const under = (x: number, y: number) => {
    const { center, zoom } = map.camera.value
    const middle = project(center, zoom)
    return unproject({ x: middle.x + x, y: middle.y + y }, zoom)
  }
  return { map, settled, touch, under }
}

const near = ({ longitude, latitude }: typeof westLake) => ({
  longitude: expect.closeTo(longitude, 6),
  latitude: expect.closeTo(latitude, 6),
})

describe('useMapCamera', () => {
  it('keeps the grabbed place under the finger', () => {
    const { touch, under, settled } = openMap()
    const grabbed = under(30, 40)
    touch('pointerdown', 1, 30, 40)
    touch('pointermove', 1, -90, 10)
    expect(under(-90, 10)).toEqual(near(grabbed))
    expect(settled).not.toHaveBeenCalled()
    touch('pointerup', 1)
    expect(settled).toHaveBeenCalledOnce()
  })

  it('grows between two fingers, which keep their places', () => {
    const { map, touch, under } = openMap()
    const [left, right] = [under(-50, 0), under(50, 0)]
    touch('pointerdown', 1, -50, 0)
    touch('pointerdown', 2, 50, 0)
    touch('pointermove', 1, -100, 20)
    touch('pointermove', 2, 100, 20)
    // The spread grows from 100 px to 200 px in two moves whose ratios multiply to 2, which is one
    // zoom level: 16 becomes 17.
    expect(map.camera.value.zoom).toBeCloseTo(17, 1)
    expect(under(-100, 20).longitude).toBeCloseTo(left.longitude, 4)
    expect(under(100, 20).longitude).toBeCloseTo(right.longitude, 4)
  })

  it('leaves taps to the markers', () => {
    const { map, touch, settled } = openMap()
    touch('pointerdown', 1, 0, 0)
    touch('pointermove', 1, 2, 2)
    touch('pointerup', 1)
    // The finger moved about 2.8 px, less than the 5 px of a drag, so the camera still holds the
    // very object it started with.
    expect(map.camera.value.center).toBe(westLake)
    expect(settled).not.toHaveBeenCalled()
  })
})
