/*
 * Checks how the demand page saves when the stored demand has changed since it was opened. A fake
 * server hands out one version on opening and another on '下一步', and the requests that reach the
 * update path show whether the page has merged both versions or refused to save.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { CustomerDemand, CustomerDemandRequest } from '@/api/demand'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import type { DemandForm } from '@/composables/documents/demand'
import { feedback } from '@/core/feedback'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import DemandPage from './demand.vue'

const answer = (id: string, demandCode: string, demandValue: string) => ({
  ...{ id, demandCode, demandValue },
  demandType: demandCode,
})
const STORED: Partial<CustomerDemand> = {
  ...{ address: '文一路118号', region: '330106003000', houseProjectName: '蓝庭', houseNum: '2幢' },
  houseTypeDescription: 'bedroom-3',
  requirementType: 'overall',
  customerDemandList: [answer('floor', 'DI_BAN', '0'), answer('new', 'SHI_FOU_XIN_FANG', '0')],
}

/** Answers one question anew while a colleague saves something else; tells what is sent. */
async function answerBeside(elsewhere: Partial<CustomerDemand>) {
  setActivePinia(createPinia())
  // Read on each request: replacing it later changes what the page gets when it asks again, not
  // what it has loaded already.
  let stored = STORED
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/infoByCustomerId')) return ok(stored)
    return ok(path.endsWith('/selectRegionById') ? { parentIdsName: '浙江省.杭州市' } : [])
  })
  const wrapper = mount(DemandPage, onPage('customer-info-demand', 'customerId=c'))
  await flushPromises()
  const { doc } = (wrapper.getComponent(DocForm).props() as { form: { doc: DemandForm } }).form
  // The first answer is the one about the floor, which goes from '0' to '1' here.
  doc.answers[0]!.demandValue = '1'
  stored = { ...STORED, ...elsewhere }
  await tapOn(wrapper, '下一步')
  return sent
    .filter(({ path }) => path.endsWith('/demand/update'))
    .map(({ data }) => data) as unknown as CustomerDemandRequest[]
}

it('keeps what a colleague has answered meanwhile', async () => {
  // The colleague's list comes in reverse order, so answers matched by position instead of by
  // question would end up under the wrong one.
  const customerDemandList = [answer('new', 'SHI_FOU_XIN_FANG', '1'), answer('floor', 'DI_BAN', '0')]
  const [request] = await answerBeside({ houseNum: '3幢', customerDemandList })
  expect(request).toMatchObject({ houseNum: '3幢', createCustomerDemandList: [], deleteCustomerDemandList: [] })
  const answers = request!.updateCustomerDemandList.map(({ id, demandValue }) => [id, demandValue])
  // The floor comes from the user and 'new' from the colleague. Keyed by id, as the order of the
  // updates doesn't matter.
  expect(Object.fromEntries(answers)).toEqual({ floor: '1', new: '1' })
})

// With requirementType moved from 'overall' to 'part', nothing may reach the update path, and the
// user is told to begin again.
it('lays no answers over those to other questions', async () => {
  expect(await answerBeside({ requirementType: 'part' })).toEqual([])
  await vi.waitFor(() => expect(feedback.toast?.text).toBe('客户需求已被他人修改，请返回后重新填写'))
})
