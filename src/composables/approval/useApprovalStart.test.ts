/*
 * Runs the approval lookup against a fake server and checks what `startInfo()` gives a save: the
 * process to start, null when none applies, or false when that can't be learnt. Answers are queued
 * or held back, so that failures and late replies come in a chosen order.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { useApprovalStart, type ApprovalQuery } from './useApprovalStart'

const SINGLE = '/service/workflowAuditConfig/getWorkflowAuditConfigByCustomerId'
const LIST = '/service/workflowAuditConfig/listWorkflowAuditConfigByCustomerId'
const standard = { processDefinitionId: 'standard', processTemplateId: 'template' }
const urgent = { processDefinitionId: 'urgent', processTemplateId: 'template' }
const steps = [{ nextActivityId: 'step1', userList: [{ id: '1', name: '沈嘉明' }] }]

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

/** A form whose approval part knows the next approvers. */
function formFor(query: Partial<ApprovalQuery> = {}) {
  const approval = useApprovalStart(() => ({ auditType: 'STOP_WORK', customerId: '1', ...query }))
  // The approvers are there from the start, so `startInfo()` passes validation without having to
  // ask for them.
  approval.setPart({
    getNextAuditor: async () => {},
    validAuditor: () => true,
    getData: () => ({ nextActivityUserList: steps, comment: '' }),
  })
  return approval
}

it('takes only an answer without a process for "no approval"', async () => {
  // One answer is used per request: the error by `learn()`, the two refusals by the first two
  // `startInfo()` calls, the empty success by the third.
  const answers: unknown[] = [new Error('offline'), refused(), refused(), ok(null)]
  fakeServer(() => answers.shift())
  const approval = formFor()
  await approval.learn()
  expect(approval.state).toBe('unknown')

  expect(await approval.startInfo()).toBe(false)
  await vi.advanceTimersByTimeAsync(0)
  expect(feedback.toast?.text).toBe('审批流程获取失败，请稍后重试')

  expect(await approval.startInfo()).toBe(false)
  expect(await approval.startInfo()).toBeNull()
})

// An empty list means "no approval" for `list`, but makes `choose` fall back to the single
// configuration. With two entries the first is preselected, here `urgent`.
it.each([
  ['single', [], 'standard'],
  ['list', [], null],
  ['list', [urgent, standard], 'urgent'],
  ['choose', [], 'standard'],
  ['choose', [urgent, standard], 'urgent'],
] as const)('finds the process by the lookup "%s" among %j', async (lookup, list, processDefinitionId) => {
  fakeServer(({ path }) => (path === LIST ? ok(list) : path === SINGLE ? ok(standard) : refused()))
  const approval = formFor({ lookup })
  const started = processDefinitionId && { processDefinitionId, nextActivityUserList: steps, comment: '' }
  expect(await approval.startInfo()).toEqual(started)
  expect(approval.processes).toEqual(list)
})

it('learns the approval anew when the document comes to need another, whatever arrives late', async () => {
  const customer = ref('plain')
  // Each request waits here until the test releases it, so the replies can arrive in reverse.
  const pending: (() => void)[] = []
  fakeServer(async ({ data }) => {
    await new Promise<void>((answer) => pending.push(answer))
    return ok(data.customerId === 'strict' ? standard : null)
  })
  const approval = useApprovalStart(() => ({ auditType: 'STOP_WORK', customerId: customer.value }))
  // This has to come before the change of customer: the watcher ignores changes until a first
  // lookup has begun.
  const first = approval.learn()
  customer.value = 'strict'
  await vi.advanceTimersByTimeAsync(0)
  // The newer request is answered first and sets `applies`. The older reply, without a process,
  // then belongs to an outdated turn and must not overwrite it with `none`.
  pending[1]!()
  await vi.advanceTimersByTimeAsync(0)
  pending[0]!()
  await first
  expect(approval.state).toBe('applies')
})

it('tells of an approval that comes later without starting it, and needs no answer to save', async () => {
  const answers = [refused(), ok(standard)]
  fakeServer(() => answers.shift())
  const approval = formFor({ later: true })
  await approval.learn()
  expect(await approval.startInfo()).toBeNull()
  // `learn()` asks again even though the state is already `none`; `startInfo()` alone would not.
  await approval.learn()
  expect(await approval.startInfo()).toBeNull()
  expect(approval.config).toEqual(standard)
})
