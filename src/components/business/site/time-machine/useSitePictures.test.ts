/*
 * Checks at which picture a site's row begins and how stepping moves through it. Both requests are
 * mocked: the one for pictures gets its answer in the test, the one for films fails throughout, so
 * the pictures must show without any films.
 */
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { apiDeviceCameraLiveQueryTimeMachineVideoByProjectId } from '@/api/camera'
import { apiDeviceTimeMachineProject } from '@/api/cameraLive'
import { useAppStore } from '@/stores/appState'
import { useSitePictures } from './useSitePictures'

vi.mock(import('@/api/camera'), async (original) => ({
  ...(await original()),
  apiDeviceCameraLiveQueryTimeMachineVideoByProjectId: vi.fn(),
}))
vi.mock(import('@/api/cameraLive'), async (original) => ({
  ...(await original()),
  apiDeviceTimeMachineProject: vi.fn(),
}))

const own = (url: string) => ({ projectId: '7', url })

beforeEach(() => {
  setActivePinia(createPinia())
  vi.spyOn(useAppStore(), 'getDecorDictMap').mockResolvedValue(null)
  vi.mocked(apiDeviceCameraLiveQueryTimeMachineVideoByProjectId).mockRejectedValue(new Error())
})

// The row is a.jpg, b.jpg, a.jpg, at 0, 1 and 2. A current node without pictures, like "finish",
// or one not in the map falls back to "plumbing" at 2.
it.each([
  ['start', 0],
  ['finish', 2],
  ['unknown', 2],
])('begins where a site at the node "%s" has pictures, and steps from node to node', async (currentNodeType, first) => {
  const projectTimeMachineMap = {
    start: [own('a.jpg'), { projectId: '8', url: 'of-others.jpg' }, own('b.jpg')],
    plumbing: [own('a.jpg')],
    finish: [],
  }
  vi.mocked(apiDeviceTimeMachineProject).mockResolvedValue({
    status: true,
    data: { projectTimeMachineMap, currentNodeType },
  })
  const { pictures, index, step, nodes } = useSitePictures('7')
  await flushPromises()
  // The picture of site 8 is dropped before places are counted, so "plumbing" begins at 2 and not
  // at 3.
  expect(nodes.value.map(({ start }) => start)).toEqual([0, 2, -1])
  expect(index.value).toBe(first)
  // Three steps are more than the row has from either beginning; the surplus ones must leave the
  // index on the last picture.
  step(1)
  step(1)
  step(1)
  expect(pictures.value[index.value]!.node).toBe('plumbing')
  step(-1)
  expect(pictures.value[index.value]).toMatchObject({ node: 'start', url: 'b.jpg' })
})
