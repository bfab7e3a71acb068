import { createPinia, setActivePinia } from 'pinia'
import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { wait } from '@/core/clock'
import { currentPage, navigation, replaceAll, startNavigation } from '@/core/navigation'
import { phone } from '@/platform/shell'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { registerPushHandler } from './pushMessages'

const PROJECT = '/pages-project/project-detail/index'
const CUSTOMER = '/pages-project/customer-info/index'

let sent: ReturnType<typeof fakeServer>
const scopes = () => sent.map(({ data }) => `${data.type} ${data.id}`)
const tap = (businessId: string) =>
  phone.emit('pushMessage', { type: 'click', data: { payload: JSON.stringify({ businessId }) } })

beforeAll(() => {
  registerPushHandler()
  registerPushHandler()
  return startNavigation({ before: () => null, after: () => {} })
})

beforeEach(async () => {
  setActivePinia(createPinia())
  useUserStore().Authorization = 'token'
  useUserStore().permissionButton = ['/project/project/all', '/project/service/all']
  sent = fakeServer(() => ok('all'))
  await replaceAll('workbench')
})

it.each([
  ['workflowTask_123', '/pages-flow/details?id=123', []],
  ['deviceProblem_5', `${PROJECT}?id=5&momentType=inspection&currentInspectionTab=problem`, []],
  ['rectification_5', `${PROJECT}?id=5&momentType=rectification&currentInspectionTab=problem`, ['project 5']],
  ['dispatch_5_9', `${PROJECT}?id=5&currentTab=`, ['project 5', 'customer 9']],
  ['projectModify_null_9', `${CUSTOMER}?id=9&tab=ContractQuotation&tagsChecked=hetong`, ['customer 9']],
  ['splitOrderFailure_saleOrder_42', '/pages-project/work-site-blanking/mainMaterialBillDetail?type=view&id=42', []],
])('a tap on %s opens %s', async (businessId, path, checked) => {
  tap(businessId)
  await vi.waitFor(() => expect(currentPage()?.path).toBe(path))
  expect(scopes()).toEqual(checked)
  expect(navigation.stack).toHaveLength(2)
})

it.each(['stockAlerts_1', 'supplierReturn_saleOrder_4', 'splitOrderFailure_saleOrder', 'dispatch__9', 'newProject_'])(
  'a tap on %s opens nothing',
  async (businessId) => {
    tap(businessId)
    await wait(20)
    expect(currentPage()?.route.name).toBe('workbench')
  },
)

it('keeps the tap that started the app until the start has closed its pages', async () => {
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
  vi.advanceTimersByTime(5001)
  receive()
  expect(phone.calls[10]!.args).toEqual([{ title: '通知', content: '有新的审批', payload: {} }])
  vi.useRealTimers()
})
