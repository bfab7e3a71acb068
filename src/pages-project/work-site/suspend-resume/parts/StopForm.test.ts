/*
 * Edits the description of a stored stop, submits and confirms, then checks that the request says
 * whether the edit belongs to an approval. Only the query of the page differs between the two
 * cases.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { feedback } from '@/core/feedback'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import StopForm from './StopForm.vue'

const STOP = { id: '3', reason: '1', stopReturnDate: Date.now(), description: '停电', attachments: [] }

it.each([
  ['that its approval has sent back', 'noProcessDef=yes&taskId=t&processInstanceId=p', true],
  ['from its feed', 'title=停工', false],
])('tells whether it has edited a stop %s', async (_, query, auditEdit) => {
  setActivePinia(createPinia())
  const sent = fakeServer(({ path }) => ok(path.endsWith('/stopReturnWork/info') ? STOP : []))
  const form = mount(StopForm, onPage('work-site-suspend-resume', `stopWorkId=3&projectId=7&${query}`))
  await flushPromises()
  // Drops the requests made while loading, so that sent[0] below is the first one after the edit.
  sent.length = 0
  await form.get('textarea').setValue('停水')
  await form
    .findAll('button')
    .find((button) => /^提交/.test(button.text()))!
    .trigger('click')
  await flushPromises()
  // Submitting opens a question first, and the test has to confirm it.
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  expect(sent[0]!.data).toMatchObject({ ...STOP, description: '停水', auditEdit })
})
