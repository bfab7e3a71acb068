/*
 * Exercises the dispatch approval against a fake server, from loading the designers to saving
 * them. The first tests call the form's load and serialise the result directly; the last one
 * mounts the whole form and hands it over twice.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, it } from 'vitest'
import type { WorkflowTaskInfo } from '@/api/approval'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import { formDataText } from '../auditForm'
import AuditForm from '../AuditForm.vue'
import { dispatchForm } from './dispatch'

const task = { businessKey: 'd', customerId: 'c' } as WorkflowTaskInfo
/**
 * Loads the dispatch as the form does, then reads back the designers from the serialised form
 * data.
 */
const formData = async () => {
  const { data } = await dispatchForm.load(task)
  return JSON.parse(formDataText(dispatchForm, data as never)).designerList
}

it('names the designers of a dispatch, and without any those who serve the customer', async () => {
  // The server's handler reads this variable at each request, so assigning it again changes the
  // next answer. The first designer has no name or post, which forces a lookup of the user.
  let detailsList: object[] = [
    { id: '1', userId: 'u1' },
    { id: '2', userId: 'u2', userName: '叶知秋', postId: 'p' },
  ]
  fakeServer(({ path }) => {
    if (path.endsWith('/review/info')) return ok({ id: 'd', detailsList })
    if (path.endsWith('/user/info')) return ok({ nickName: '许文博', position: { id: 'q' } })
    return ok([
      { id: 'm1', userType: 'DESIGNER', userId: 'u3', userName: '顾南风' },
      { id: 'm2', userType: 'WORKER', userId: 'u4', userName: '王水根' },
    ])
  })
  // Both properties are added by formData; they are in neither of the server's records.
  const all = { userType: 'DESIGNER', projectMemberReviewId: 'd' }
  expect(await formData()).toEqual([
    { id: '1', userId: 'u1', userName: '许文博', postId: 'q', ...all },
    { id: '2', userId: 'u2', userName: '叶知秋', postId: 'p', ...all },
  ])
  detailsList = []
  // With no details the customer's members are used instead: the WORKER is left out, and a missing
  // post becomes an empty string.
  expect(await formData()).toEqual([{ id: 'm1', userId: 'u3', userName: '顾南风', postId: '', ...all }])
})

it('never shows a dispatch without designers because they could not be asked for', async () => {
  // A missing list makes the load ask for the members, and that refusal must reject instead of
  // passing for an empty team.
  fakeServer(({ path }) => (path.endsWith('/review/info') ? ok({ id: 'd' }) : refused()))
  await expect(formData()).rejects.toThrow()
})

it('is decided only once the designers whom its approver has chosen are saved', async () => {
  const detailsList = [
    { id: '1', userId: 'u1', userName: '许文博' },
    { id: '2', userId: 'u2', userName: '叶知秋' },
  ]
  // Each update takes the next answer, so the first save is refused and the second succeeds.
  const answers = [refused(), ok()]
  const sent = fakeServer(({ path }) => (path.endsWith('/update') ? answers.shift() : ok({ id: 'd', detailsList })))
  const form = mount(AuditForm, {
    props: { form: dispatchForm, context: { task, uploadTip: '' }, readOnly: false, waits: false },
    ...onPage('flow-details', '', { plugins: [createPinia()] }),
  })
  // The remove button exists only after the dispatch has loaded.
  await flushPromises()
  await form.get('[aria-label=移除许文博]').trigger('click')
  // The refusal brings no message of its own, so the form's fallback text is expected.
  expect(await form.vm.handOver()).toMatchObject({ status: false, message: '更新设计师失败' })
  expect(await form.vm.handOver()).toMatchObject({ status: true, data: expect.stringContaining('叶知秋') })
  const saved = { id: 'd', detailsList: [{ id: '2', userId: 'u2' }] }
  // The last two requests are both saves. Arrays must match in length here, so the removed
  // designer may not reappear in the retry.
  expect(sent.slice(-2).map(({ data }) => data)).toMatchObject([saved, saved])
})
