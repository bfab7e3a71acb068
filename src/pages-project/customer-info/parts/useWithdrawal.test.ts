/*
 * Plays a withdrawal through twice on fake timers: once where the old approval never ends, and
 * once where it ends while the server is being asked.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import { useWithdrawal } from './useWithdrawal'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

it('lets a contract begin anew only once its old approval has ended', async () => {
  let processStatus = '审核不通过'
  fakeServer(({ path }) => ok(path.endsWith('/infoByProcessInstanceId') ? { processStatus } : null))
  const beginAnew = vi.fn()
  let withdraw!: ReturnType<typeof useWithdrawal>
  const setup = () => ((withdraw = useWithdrawal(() => ({ id: '7', processInstanceId: '9' }), beginAnew)), () => null)
  mount({ setup }, onPage('uploadContract'))
  const answerYes = () => feedback.modal!.close({ confirm: true, content: '' })

  void withdraw()
  await flushPromises()
  answerYes()
  // Ten looks with a second after each take 10,000 ms, so by now the withdrawal has given up.
  await vi.advanceTimersByTimeAsync(10_500)
  expect([feedback.toast?.text, feedback.modal]).toEqual(['作废处理中，请稍后刷新确认', null])

  void withdraw()
  await flushPromises()
  answerYes()
  // Looks have been taken at 0, 1, 2 and 3 seconds, all in vain; the one at 4 seconds finds the
  // new status.
  await vi.advanceTimersByTimeAsync(3500)
  expect(feedback.modal).toBeNull()
  processStatus = '作废'
  await vi.advanceTimersByTimeAsync(1000)
  expect(feedback.modal?.title).toBe('原审批已作废')
  // A new contract may begin only when the user has closed the dialog.
  expect(beginAnew).not.toHaveBeenCalled()
  answerYes()
  expect(beginAnew).toHaveBeenCalledOnce()
})
