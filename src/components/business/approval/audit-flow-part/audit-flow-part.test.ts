/*
 * Mounts the approver part against a fake server and checks what it shows, what it emits and what
 * its exposed methods give back, including when requests fail or the process changes.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import AuditFlowPart from './index.vue'

const step = (...names: string[]) => ({
  nextActivityId: names.join(),
  userList: names.map((name) => ({ id: name, name })),
})

it('shows the approvers of the first step and hands over all steps', async () => {
  const steps = [step('沈嘉明', '徐慕白', '方静仪'), step('丁秋菊')]
  const sent = fakeServer(() => ok(steps))
  const part = mount(AuditFlowPart, { props: { processDefinitionId: 'standard', customerId: '7' } })
  // Whoever asks while an answer is on its way waits for that one.
  await part.vm.getNextAuditor()
  expect(sent.map(({ data }) => data)).toEqual([{ processDefinitionId: 'standard', customerId: '7' }])
  expect(part.text()).toContain('沈嘉明、徐慕白、方静仪')
  // The outer list holds the events, the next one the arguments, the innermost the value: a single
  // emit that carries only the first step, while getData below returns both.
  expect(part.emitted('update:modelValue')).toEqual([[[steps[0]]]])
  expect(part.vm.getData()).toEqual({ nextActivityUserList: steps, comment: '' })
})

it('keeps its approvers when asking again fails, but never those of another process', async () => {
  // Used up in order: the mount, the repeated question, the change to 'urgent', and the last
  // question. The first refusal leaves the approvers valid, the second must not.
  const answers = [ok([step('沈嘉明')]), refused(), refused(), ok([step('丁秋菊')])]
  fakeServer(() => answers.shift())
  const part = mount(AuditFlowPart, { props: { processDefinitionId: 'standard' } })
  await flushPromises()
  await part.vm.getNextAuditor()
  expect(part.vm.validAuditor()).toBe(true)

  await part.setProps({ processDefinitionId: 'urgent' })
  await flushPromises()
  expect(part.vm.validAuditor()).toBe(false)
  await part.vm.getNextAuditor()
  expect(part.text()).toContain('丁秋菊')
})
