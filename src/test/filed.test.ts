/*
 * Mounts record panels, pages, cards and forms against a fake server and checks which buttons they
 * offer, which request a button leads to and which text they show. `show` is the way in for each
 * test: it sets up fresh stores and rights, answers list and detail requests from one record,
 * mounts the component and hands back its buttons, requests and text. The tables vary only the
 * component, the rights, the record and the context. `sent` keeps growing after `show` returns, so
 * tests read it after tapping, while `buttons` and `text` are as they were on opening.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { h, type Component } from 'vue'
import { UNFILED, type CustomerLead } from '@/api/lead'
import type { TodoTask } from '@/api/plan'
import TodoCard from '@/components/business/approval/todo-card/index.vue'
import LeadCard from '@/components/business/customer/potential-list/LeadCard.vue'
import ReturnList from '@/components/business/materials/return-list/index.vue'
import Quotations from '@/components/panels/baojia/index.vue'
import Payments from '@/components/panels/collectAndRefund/index.vue'
import Drawings from '@/components/panels/DrawingInfo/index.vue'
import ImportantFiles from '@/components/panels/ImportantFile/index.vue'
import SelectionPapers from '@/components/panels/SelectionList/FiledPapers.vue'
import ServiceTeam from '@/components/panels/ServiceTeam/index.vue'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { feedback } from '@/core/feedback'
import Door from '@/pages-houses/DoorRecordDetail.vue'
import EstateList from '@/pages-houses/parts/EstateList.vue'
import DrawingForm from '@/pages-project/drawings/uploadDrawings.vue'
import NoteForm from '@/pages-project/precautions/edit.vue'
import Notes from '@/pages-project/precautions/index.vue'
import { useAppStore } from '@/stores/appState'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from './fakeServer'
import { onPage } from './pages'

/**
 * `show` renders `h(of)` without props, so components that need some are wrapped here with theirs
 * filled in.
 */
const Estates = () => h(EstateList, { tab: 'manage' })
const Returns = () => h(ReturnList, { kind: 'sale', owner: { customerId: 'c' } })
const Task = () => h(TodoCard, { task: { id: '7' } as TodoTask })
const Lead = () => h(LeadCard, { lead: { id: '7', status: UNFILED } as CustomerLead, tableType: 'myServe' })

const ME = 'me'
/**
 * The author 'x' is not ME, so a case gets an author's rights only by overriding `creatorId`. The
 * id '7' is also the one in the page's query and the one expected in the requests.
 */
const RECORD = {
  ...{ id: '7', creatorId: 'x', type: 'other', userType: 'DESIGNER', userName: '林晓', businessId: '7' },
  canDel: true,
}

/** A page or a panel that shows one record to somebody with these rights; answers its buttons by their names. */
async function show(
  of: Component,
  rights: string[],
  { query = '', ...record }: Record<string, unknown> = {},
  place: Partial<RecordContext> = {},
) {
  // A new Pinia has to be active before the stores are used; the rights of one case then cannot
  // leak into the next.
  setActivePinia(createPinia())
  Object.assign(useUserStore(), { userInfo: { id: ME }, permissionButton: rights })
  // Replaced before mounting, so that the component already finds these two entries, whichever
  // enumeration it asks for.
  useAppStore().getDictEnums = async () => [
    { name: 'DESIGNER', value: '1', desc: '设计师' },
    { name: 'WORKER', value: '2', desc: '工人' },
  ]
  const records = [{ ...RECORD, ...record }]
  // The end of the path decides the shape: "page" in upper or lower case gives `{ records, total
  // }`, "/list" the bare array, "/info" the single record. Other requests, such as ".../delete",
  // succeed with null.
  const sent = fakeServer(({ path }) => {
    if (/page$/i.test(path)) return ok({ records, total: 1 })
    return ok(path.endsWith('/list') ? records : path.endsWith('/info') ? records[0] : null)
  })
  // `place` comes last and so overrides these defaults. `can` is added only when the context is
  // provided, so it follows `rights` whatever `place` holds.
  const context = { customerId: 'c', tableType: 'myServe', operable: true, platform: 'B', from: 'project', ...place }
  const can = (action: string) => rights.includes(action)
  // The context is provided in the setup of a parent and `of` is rendered as its child, since Vue
  // injects only from ancestors.
  const wrapper = mount(
    { setup: () => (provideRecordContext({ ...context, can } as unknown as RecordContext), () => h(of)) },
    onPage('precautions-list', `id=7&customerId=c&fromType=project&${query}`),
  )
  // Buttons of loaded records exist only once the first requests are answered, so they are
  // collected after this.
  await flushPromises()
  const buttons = wrapper.findAll('button').map((button) => {
    // Icon buttons have no text and are known by their aria-label; without one, or with an empty
    // one, the text counts.
    return { name: button.attributes('aria-label') || button.text(), tap: () => button.trigger('click') }
  })
  return { buttons, sent, text: wrapper.text() }
}

/**
 * Serves both as the start of a right and as the path of a request. The ending "myServe_project"
 * in the rights repeats `tableType` and `from` of the context in `show`.
 */
const PAPERS = '/customer/material/information'
const NOTES = '/project/project/precautions'

// `offered` lists the names in the order in which they are drawn, joined by a space; '' means that
// none of them may appear. A `query` in the record goes to the page's address instead of the
// record.
it.each<[what: string, Component, rights: string[], record: Record<string, string>, offered: string]>([
  ['a drawing to who may edit it', Drawings, ['editDrawings'], {}, '编辑'],
  ['a drawing to who may delete it', Drawings, ['deleteDrawings'], {}, '删除'],
  ['an important file to its author', ImportantFiles, [], { creatorId: ME }, '删除 编辑'],
  ['an important file to nobody else', ImportantFiles, ['importantFile/add'], {}, ''],
  ['papers to who may edit them', SelectionPapers, [`${PAPERS}/update/myServe_project`], {}, '编辑'],
  ['papers to who may delete them', SelectionPapers, [`${PAPERS}/delete/myServe_project`], {}, '删除'],
  ['a member to who may replace them', ServiceTeam, ['editServiceTeam'], {}, '更换成员'],
  ['a member to who may dismiss them', ServiceTeam, ['deleteServiceTeam'], {}, '移除成员'],
  ['a note to its author', Notes, [], { creatorId: ME }, '删除 编辑'],
  ['a note to who may edit it', Notes, [`${NOTES}/edit`], {}, '编辑'],
  ['a note to who may delete it', Notes, [`${NOTES}/delete`], {}, '删除'],
  ['no note where it is only read', Notes, [], { creatorId: ME, query: 'inoperable=true' }, ''],
  ['an estate to who may edit it', Estates, ['/houses/manage/edit'], {}, '编辑'],
  ['an estate to who may delete it', Estates, ['/houses/manage/delete'], {}, '删除'],
])('offers %s', async (_, of, rights, record, offered) => {
  const { buttons } = await show(of, rights, record)
  // Other buttons of the component are ignored. "..成员" takes any two characters before 成员, so both
  // 更换成员 and 移除成员 match, but a longer name such as 删除住户 does not.
  const marks = buttons.map(({ name }) => name).filter((name) => /^(编辑|删除|..成员)$/.test(name))
  expect(marks.join(' ')).toBe(offered)
})

it.each<[what: string, Component, rights: string[], button: string, path: string]>([
  ['deletes a drawing', Drawings, ['deleteDrawings'], '删除', '/customer/draw/delete'],
  ['deletes papers', SelectionPapers, [`${PAPERS}/delete/myServe_project`], '删除', `${PAPERS}/delete`],
  ['dismisses a member', ServiceTeam, ['deleteServiceTeam'], '移除成员', '/projectMember/delete'],
  ['deletes an important file', ImportantFiles, [], '删除', '/customer/file/delete'],
  ['deletes a note', Notes, [], '删除', '/customer/tip/delete'],
  ['deletes an estate', Estates, ['/houses/manage/delete'], '删除', '/re/realEstate/delete'],
  ['deletes a door', Door, [], '删除住户', '/re/customer/deleteRoomNumber'],
  ['deletes a lead', Lead, ['/project/potential/myServe/delete'], '删除', '/customer/leads/delete'],
  ['voids a payment', Payments, ['cancelPay'], '作废', '/customer/receipt/cancel'],
  ['voids a quotation', Quotations, ['/project/quotation/cancel'], '作废', '/customer/quotation/cancel'],
  ['deletes a quotation', Quotations, ['/project/quotation/delete'], '删除', '/customer/quotation/delete'],
  ['voids a return', Returns, [], '作废', '/saleOrder/return/cancel'],
  ['finishes a task', Task, [], '我已完成', '/projectTask/updateStatus'],
])('%s only once the user has agreed', async (_, of, rights, name, path) => {
  // One record serves all the cases; being its author is what lets a case without rights, such as
  // the note, offer its button.
  const { buttons, sent } = await show(of, rights, { creatorId: ME, status: 'REFUND_IN_PROGRESS' })
  // Filters anew on each call, because `sent` grows. The paths in the table lack the prefix
  // "/service".
  const done = () => sent.filter((request) => request.path === `/service${path}`)
  // Refuses first, then agrees. The check at the start of round one shows that opening sent
  // nothing, and that of round two that refusing sent nothing.
  for (const confirm of [false, true]) {
    expect(done()).toEqual([])
    await buttons.find((button) => button.name === name)!.tap()
    // The question has to be open before it can be closed: `feedback.modal` is read right after
    // this.
    await flushPromises()
    feedback.modal!.close({ confirm, content: '' })
    await flushPromises()
  }
  // `flatMap` makes `{ id: '7' }` and `[{ id: '7' }]` alike, as requests may send either. The
  // array must match in length too, so a second request would fail here.
  expect(done().flatMap(({ data }) => data)).toMatchObject([{ id: '7' }])
})

it('deletes no lead without the right, also once the notice is closed', async () => {
  const { buttons, sent } = await show(Lead, [])
  await buttons.find(({ name }) => name === '删除')!.tap()
  await flushPromises()
  // Agrees to whatever is asked, one after another, as a deletion could hide behind a first
  // notice. The limit of three ends the loop if a notice keeps coming back.
  for (let questions = 0; feedback.modal && questions < 3; questions++) {
    feedback.modal.close({ confirm: true, content: '' })
    await flushPromises()
  }
  expect(sent.map(({ path }) => path)).not.toContain('/service/customer/leads/delete')
})

it.each<[what: string, Component, Partial<RecordContext>, mark: string]>([
  ['papers to the owner', SelectionPapers, { forCustomer: true }, 'customerCanLook'],
  ['drawings on the console', Drawings, { inConsole: true }, 'isCustomerView'],
])('shows %s only where the customer may see them', async (_, of, place, mark) => {
  // Both values are tried, so a panel that shows everything fails as surely as one that shows
  // nothing.
  for (const seen of [true, false]) {
    const { text } = await show(of, [], { remark: '物业图纸', [mark]: seen }, place)
    expect(text.includes('物业图纸')).toBe(seen)
  }
})

it.each([
  ['of a designer', 'DESIGNER', true],
  ['of no worker', 'WORKER', false],
])('tells whoever walks past the data screen the phone number %s', async (_, userType, told) => {
  const { text } = await show(ServiceTeam, [], { userType, userPhone: '13900001111' }, { isPublic: true })
  // The name must appear in both cases, which proves that the member was drawn at all. Only the
  // last four digits are looked for, so a number masked in the middle would still count as told.
  expect([text.includes('林晓'), text.includes('1111')]).toEqual([true, told])
})

it.each<[what: string, Component, submit: string]>([
  ['a drawing', DrawingForm, '确定'],
  ['a note', NoteForm, '提交'],
])('keeps %s hidden that nobody has shown to the customer', async (_, of, submit) => {
  // The record has no `isCustomerView`, so the false expected below has to come from the form
  // itself.
  const { buttons, sent } = await show(of, [], { content: '请走货梯' })
  await buttons.find(({ name }) => name === submit)!.tap()
  await flushPromises()
  // The string becomes a regular expression, so "$" ties it to the end of the path. The update
  // must also be the last request.
  expect(sent.at(-1)).toMatchObject({ path: expect.stringMatching('/update$'), data: { isCustomerView: false } })
})
