/*
 * Mounts the map in the document and checks what it draws and what it emits. The search for places
 * is mocked to fail, so neither test rests on its answer.
 */
import { mount } from '@vue/test-utils'
import { nextTick } from 'vue'
import { expect, test, vi } from 'vitest'
import MapView from './index.vue'
import type { MapMarker } from './positions'

vi.mock('@/core/places', () => ({ findPlaces: () => Promise.reject(new Error('no map service')) }))

const HOME = { longitude: 120.15, latitude: 30.27 }

test('a record without a position leaves its neighbours on the map, and a tap names the marker', async () => {
  // `Number(undefined)` is NaN, and no comparison with NaN is true, so `isPlaced` turns this
  // record down while the two others are drawn.
  const markers = [
    { id: '白鹭郡', ...HOME },
    { id: '没有位置', longitude: Number(undefined), latitude: 30 },
    { id: '翡翠城', longitude: 120.151, latitude: 30.271 },
  ]
  const map = mount(MapView, {
    props: { center: HOME, markers },
    slots: { marker: ({ marker }: { marker: MapMarker }) => marker.id },
    attachTo: document.body,
  })
  await vi.waitFor(() => expect(map.element.textContent).toBe('白鹭郡翡翠城'))
  map.element.querySelector('.pin').click()
  expect(map.emitted('tap')).toEqual([[markers[0]]])
  map.unmount()
})

test('what the page does to the map is not told as the user’s doing', async () => {
  const map = mount(MapView, { props: { center: HOME, zoom: 12 }, attachTo: document.body })
  // Centre and zoom both change through props; an event now would hand the page its own change
  // back.
  await map.setProps({ center: { longitude: 121, latitude: 31 }, zoom: 10 })
  await nextTick()
  expect(map.emitted()).toEqual({})
  map.unmount()
})
