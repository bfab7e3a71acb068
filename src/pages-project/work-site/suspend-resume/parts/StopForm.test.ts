import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { pageKey } from '@/composables/page/usePage'
import { feedback } from '@/core/feedback'
import { createEntry } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { fakeServer, ok } from '@/test/fakeServer'
import StopForm from './StopForm.vue'

const STOP = { id: '3', reason: '1', stopReturnDate: Date.now(), description: '停电', attachments: [] }

it.each([
  ['that its approval has sent back', 'noProcessDef=yes&taskId=t&processInstanceId=p', true],
  ['from its feed', 'title=停工', false],
])('tells whether it has edited a stop %s', async (_, query, auditEdit) => {
  setActivePinia(createPinia())
  const sent = fakeServer(({ path }) => ok(path.endsWith('/stopReturnWork/info') ? STOP : []))
  const page = createEntry(routeByName('work-site-suspend-resume'), `stopWorkId=3&projectId=7&${query}`, 1)
  const form = mount(StopForm, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  sent.length = 0
  await form.get('textarea').setValue('停水')
  await form
    .findAll('button')
    .find((button) => /^提交/.test(button.text()))!
    .trigger('click')
  await flushPromises()
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  expect(sent[0]!.data).toMatchObject({ ...STOP, description: '停水', auditEdit })
})
