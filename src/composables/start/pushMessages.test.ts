/*
 * Drives the push handler through events emitted on `phone` and looks at the outcome in the real
 * navigation stack or the recorded phone calls. The handler is registered once for all tests,
 * while the store and the stack begin anew before each.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { currentPage, navigation, replaceAll, startNavigation } from '@/core/navigation'
import { phone } from '@/platform/shell'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { registerPushHandler } from './pushMessages'

const tap = (businessId: string) =>
  phone.emit('pushMessage', { type: 'click', data: { payload: JSON.stringify({ businessId }) } })

beforeAll(() => {
  registerPushHandler()
  // The second call must do nothing: with two listeners a tap would be handled twice.
  registerPushHandler()
  return startNavigation({ before: () => null, after: () => {} })
})

beforeEach(async () => {
  setActivePinia(createPinia())
  useUserStore().Authorization = 'token'
  useUserStore().permissionButton = ['/project/project/all', '/project/service/all']
  fakeServer(() => ok('all'))
  await replaceAll('workbench')
})

it('opens over the page in sight what a tapped message is about', async () => {
  tap('dispatch_5_9')
  await vi.waitFor(() => expect(currentPage()?.path).toBe('/pages-project/project-detail/index?id=5&currentTab='))
  expect(navigation.stack).toHaveLength(2)
})

it('keeps the tap that started the app until the start has closed its pages', async () => {
  // While the entry route is in the stack the tap waits; replacing it with `workbench` lets the
  // page open on top.
  await replaceAll('prepare')
  tap('workflowTask_123')
  await replaceAll('workbench')
  await vi.waitFor(() => expect(currentPage()?.route.name).toBe('flow-details'))
  expect(navigation.stack.map(({ route }) => route.name)).toEqual(['workbench', 'flow-details'])
})

it('shows ten notifications in five seconds', async () => {
  vi.useFakeTimers()
  phone.answers.notify = undefined
  phone.calls.length = 0
  const receive = () => phone.emit('pushMessage', { type: 'receive', data: { content: '有新的审批', payload: {} } })
  for (let count = 0; count < 11; count++) receive()
  expect(phone.calls).toHaveLength(10)
  // The window ends only after more than 5000 ms. The faked clock moves `Date.now()` too, so the
  // next message counts as the first of a new window.
  vi.advanceTimersByTime(5001)
  receive()
  expect(phone.calls[10]!.args).toEqual([{ title: '通知', content: '有新的审批', payload: {} }])
  vi.useRealTimers()
})
