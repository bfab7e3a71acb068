/*
 * Checks that the time limit for a screenshot starts afresh with each click.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { useUserStore } from '@/stores/userState'
import CameraFrame from './CameraFrame.vue'
import LiveStream from './LiveStream.vue'

vi.mock('@/core/navigation')

it('waits for each picture anew, however soon the one before it came', async () => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  useUserStore().permissionButton = ['/project/findProblem']
  // Stands in for the camera's page, which takes orders but never answers by itself.
  const camera = { template: '<i />', methods: { tell() {} } }
  const wrapper = mount(LiveStream, { props: { query: {} }, global: { stubs: { CameraFrame: camera } } })
  const button = wrapper.get('.actions button')
  await button.trigger('click')
  // The first picture comes at once, which must end its time limit.
  wrapper.getComponent(CameraFrame).vm.$emit('message', 'screenShotCallback', { file: { path: 'a.jpg' } })
  await flushPromises()
  vi.advanceTimersByTime(5000)
  await button.trigger('click')
  await vi.advanceTimersByTimeAsync(5000)
  // Ten seconds after the first click but five after the second: a limit left over from the first
  // would have freed the button by now.
  expect(button.text()).toBe('正在截图')
  await vi.advanceTimersByTimeAsync(3000)
  expect(button.text()).toBe('发现问题')
  vi.useRealTimers()
})
