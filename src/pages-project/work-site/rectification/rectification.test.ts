/*
 * Submits the rectification and penalty pages through their form objects and looks at the requests
 * that change something. One group checks that a problem seen through a camera is closed only
 * after a successful save, another that missing faults or repairs stop the submission with a
 * message. The last test alters the stored notice while a repair is being written. It expects the
 * form to take over the changes, keep the repairs already entered and send nothing until submitted
 * again.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import type { Component } from 'vue'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import PenaltyPage from '../penalty-ticket/index.vue'
import RectificationPage from './index.vue'

/**
 * A fault with its repair; CRACK has no afterContent and so counts as still open.
 */
const LEAK = { beforeContent: '漏水', afterContent: '已补' }
const CRACK = { beforeContent: '空鼓' }
const STORED = {
  ...{ id: '9', projectId: '7', rectificationDate: 1, taskInfoList: [{ id: 't', name: '防水' }] },
  ...{ receiverList: [{ userId: 'u' }], rectificationItemList: [LEAK] },
}
const FINE = { nodeMaterial: 'm', price: '200', receiverList: [{ receiverId: 'u', receiverName: '王工' }] }

/** The operations that were asked for, but for those that only read. */
const changesIn = (sent: { path: string }[]) =>
  sent.flatMap(({ path }) => (path.endsWith('/detail') ? [] : path.split('/').at(-1)))

it.each<[what: string, Component, query: string, doc: object, operation: string]>([
  ['reports a repair as such', RectificationPage, 'rectificationId=9&operateType=complete', {}, 'dealWith'],
  ['fines somebody', PenaltyPage, '', FINE, 'save'],
])('%s, and closes the problem seen through a camera only once that is saved', async (_, of, query, doc, operation) => {
  setActivePinia(createPinia())
  // Used up in order: the first submission is refused, the second accepted.
  const answers = [refused(), ok()]
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/rectification/detail')) return ok(STORED)
    return path.endsWith(`/${operation}`) ? answers.shift() : ok()
  })
  const wrapper = mount(of, onPage('work-site-rectification', `projectId=7&followId=f&${query}`))
  await flushPromises()
  const { form } = wrapper.getComponent(DocForm).props() as { form: { doc: object; submit: () => unknown } }
  Object.assign(form.doc, doc)
  async function submit() {
    // Emptied in place, because the fake server goes on recording into this very array.
    sent.length = 0
    void form.submit()
    await flushPromises()
    return changesIn(sent)
  }
  // A refused save must not be followed by the update that closes the problem.
  expect(await submit()).toEqual([operation])
  expect(await submit()).toEqual([operation, 'update'])
})

it.each([
  ['a notice without any fault', '', [{}], '请输入整改内容'],
  ['a notice with one', '', [{ beforeContent: '漏水' }, {}], undefined],
  ['a repair that leaves a fault open', 'rectificationId=9&operateType=complete', [LEAK, CRACK], '请填写整改结果'],
  [
    'one of all faults',
    'rectificationId=9&operateType=complete',
    [LEAK, { ...CRACK, afterContent: '已补' }],
    undefined,
  ],
])('sends %s, or says what is missing', async (_, query, rectificationItemList, problem) => {
  setActivePinia(createPinia())
  const stored = { ...STORED, rectificationItemList }
  const sent = fakeServer(({ path }) => ok(path.endsWith('/rectification/detail') ? stored : undefined))
  const wrapper = mount(RectificationPage, onPage('work-site-rectification', `projectId=7&${query}`))
  await flushPromises()
  const { form } = wrapper.getComponent(DocForm).props() as { form: { doc: object; submit: () => unknown } }
  // The form gets the same faults as the server holds, so no change by the author interferes with
  // the check for missing content.
  Object.assign(form.doc, { ...STORED, receiverList: FINE.receiverList, rectificationItemList })
  // Forgets what was sent while loading, so the count below is that of the submission alone.
  sent.length = 0
  void form.submit()
  await flushPromises()
  expect(changesIn(sent)).toHaveLength(problem ? 0 : 1)
  if (problem) expect(feedback.toast!.text).toBe(problem)
})

it('shows what its author has changed in a notice before the repair is reported', async () => {
  setActivePinia(createPinia())
  const stored = { ...STORED, rectificationItemList: [{ beforeContent: '漏水' }, { beforeContent: '插座歪' }] }
  const sent = fakeServer(({ path }) => ok(path.endsWith('/rectification/detail') ? stored : undefined))
  const wrapper = mount(RectificationPage, onPage('work-site-rectification', 'rectificationId=9&operateType=complete'))
  await flushPromises()
  const { form } = wrapper.getComponent(DocForm).props() as {
    form: { doc: typeof STORED; submit: () => unknown }
  }
  const [leak, socket] = form.doc.rectificationItemList
  leak!.afterContent = '已补'
  socket!.afterContent = '已调平'
  // The first fault is reworded, a new one is put in second place, and the socket moves from index
  // 1 to 2.
  stored.rectificationItemList = [{ beforeContent: '厨房漏水' }, CRACK, { beforeContent: '插座歪' }]
  void form.submit()
  await flushPromises()
  // The repair was held back: the submission has only read the notice again.
  expect(changesIn(sent)).toEqual([])
  const repairs = form.doc.rectificationItemList
  // Matching by position alone would give 已调平 to the crack, and matching by text alone would lose
  // 已补 with the reworded leak.
  expect(repairs.map(({ afterContent }) => afterContent)).toEqual(['已补', undefined, '已调平'])

  repairs[1]!.afterContent = '已重贴'
  // A new date with unchanged faults does not hold the repair back a second time; the request
  // carries the date 2 rather than the 1 first loaded.
  stored.rectificationDate = 2
  void form.submit()
  await flushPromises()
  expect(sent.at(-1)!.data).toMatchObject({ rectificationDate: 2 })
})
