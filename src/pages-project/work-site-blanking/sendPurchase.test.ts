/*
 * Mounts the page for sending a purchase on a fake server, fills it in through its components and
 * looks at what reaches the save request. A test can override the answer to any path and otherwise
 * gets a working default. The last two tests are about a save that fails without an answer: the
 * page has to find out from the list of purchases whether it arrived, before it sends anything
 * different.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import InputField from '@/components/business/documents/doc-fields/InputField.vue'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import SendPurchase from './sendPurchase.vue'

const LINE = {
  id: 'line',
  materialId: 'glue',
  materialName: '瓷砖胶',
  quantity: 2,
  costPrice: 36,
  defaultSupplierId: 's',
}
const APPROVERS = [{ nextActivityId: 'a', userList: [{ id: '1', name: '周敏' }] }]
const FILE = { id: 'f', name: '清单.pdf', path: 'a.pdf', suffix: '.pdf' }
const FILLED_IN = {
  expectedDeliveryTime: 1_800_000_000_000,
  receiver: '李师傅',
  receiverTel: '139',
  receiverAddress: '江景苑北门',
  remark: '请送至楼层',
  attachments: [FILE],
}

/** The page, with an order of this line; `send` answers what is bought. */
async function open(line: object, answer: (path: string) => unknown = () => undefined) {
  setActivePinia(createPinia())
  const sent = fakeServer(({ path }) => {
    const known = answer(path)
    // A falsy result, such as the false from a path that does not match, falls through to the
    // defaults below.
    if (known) return known
    if (path.endsWith('/picking/order/info')) return ok({ id: '9', customerId: 'c', pickingOrderMaterials: [line] })
    if (path.includes('/workflowAuditConfig/get')) return ok({ processDefinitionId: 'p' })
    if (path.endsWith('/nextActivityUser')) return ok(APPROVERS)
    // What follows a saved purchase would outlast the test.
    if (path.endsWith('/purchase/order/save')) return new Promise(() => {})
    return ok()
  })
  const wrapper = mount(SendPurchase, onPage('send-purchase', 'id=9'))
  await flushPromises()
  async function send() {
    await tapOn(wrapper, '确认发送给供应商')
    // Finds the first save among all requests so far, so undefined means that none has gone out
    // since the page was opened.
    return sent.find(({ path }) => path.endsWith('/purchase/order/save'))?.data
  }
  return { wrapper, send }
}

// The gap is made in the order and reaches the page through the draft, where costPrice becomes the
// purchase price and defaultSupplierId the supplier.
it.each([
  ['a price', '请输入采购单价', { costPrice: 0 }],
  ['a supplier', '请选择供应商', { defaultSupplierId: '' }],
])('buys nothing without %s', async (_, hint, gap) => {
  const { send } = await open({ ...LINE, ...gap })
  expect(await send()).toBeUndefined()
  await vi.waitFor(() => expect(feedback.toast?.text).toBe(hint))
})

it('buys what is filled in, and nothing while it is unknown who has to agree', async () => {
  // Names the path that is refused. It is read on each request, so assigning it moves the failure
  // to another step, and "nothing" matches no path.
  let unknown = '/workflowAuditConfig/'
  const { wrapper, send } = await open(LINE, (path) => path.includes(unknown) && refused())
  for (const input of wrapper.findAllComponents(InputField)) {
    const { field } = input.props()
    // The region is chosen through the field's own function, as it brings a code and a name; other
    // fields with a key take their value from FILLED_IN.
    if (field.is === 'region') field.choose({ code: 'r2', parentIdsName: '浙江省.杭州市' } as never)
    else if ('key' in field) input.vm.$emit('update:modelValue', FILLED_IN[field.key as keyof typeof FILLED_IN])
  }
  expect(await send()).toBeUndefined()
  unknown = '/nextActivityUser'
  expect(await send()).toBeUndefined()
  unknown = 'nothing'
  expect(await send()).toMatchObject({
    ...FILLED_IN,
    receiverRegion: 'r2',
    purchaseOrderMaterials: [{ materialId: 'glue', quantity: 2, purchaseUnitPrice: 36, supplierId: 's' }],
    processStartInfo: { processDefinitionId: 'p', nextActivityUserList: APPROVERS },
  })
})

it('buys nothing else in place of a purchase whose answer got lost before the user knows that it has arrived', async () => {
  // What the server has really saved, whatever the page was told.
  const purchases: object[] = []
  const { wrapper, send } = await open(LINE, (path) => {
    // A copy, so a list that the page already holds does not grow when a purchase is pushed later.
    if (path.endsWith('/getByPickingOrderId')) return ok([...purchases])
    // The first push returns 1, which is truthy, so the purchase is stored and the request still
    // ends in an error.
    if (path.endsWith('/purchase/order/save')) return purchases.push({ id: '1' }) && new Error('The answer is lost')
  })
  await send()
  expect(feedback.modal?.content).toContain('发送采购单失败')
  feedback.modal!.close({ confirm: true, content: '' })
  // Makes the next purchase differ from the lost one, so it can't pass as a plain repetition.
  wrapper.getComponent({ name: 'BoughtLines' }).props('lines')[0].purchaseUnitPrice = '30'
  await send()
  expect(feedback.modal?.content).toBe('上次添加的内容已保存，是否继续添加？')
  // Still one: the page asks its question before a second save goes out.
  expect(purchases).toHaveLength(1)
})

it('takes no earlier purchase, of which it had not heard yet, for one whose answer got lost', async () => {
  // While this is true, the page can't learn which purchases exist already.
  let isOffline = true
  const { wrapper, send } = await open(LINE, (path) => {
    if (path.endsWith('/getByPickingOrderId')) return isOffline ? new Error('offline') : ok([{ id: 'earlier' }])
    if (path.endsWith('/purchase/order/save')) return new Error('It never arrived')
  })
  // Without that list no save is sent, since a lost answer could not be told from an earlier
  // purchase afterwards.
  expect(await send()).toBeUndefined()
  isOffline = false
  // The list is known now, with "earlier" in it, and the save goes out but fails.
  expect(await send()).toBeDefined()
  feedback.modal!.close({ confirm: true, content: '' })
  wrapper.getComponent({ name: 'BoughtLines' }).props('lines')[0].purchaseUnitPrice = '30'
  await send()
  // The failure is reported again, not the question about saved content: "earlier" was there
  // before the first save and proves nothing about it.
  expect(feedback.modal?.content).toContain('发送采购单失败')
})
