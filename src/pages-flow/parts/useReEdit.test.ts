/*
 * Drives `useReEdit` through one returned document that is submitted three times: the form refuses
 * to save, then the approval refuses, then both succeed. After each failure the server's text must
 * reach the user and editing must stay open. The composable runs inside an empty component, with a
 * hand-made detail and form.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { reactive, shallowRef } from 'vue'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import type { ApprovalDetail } from './useApprovalDetail'
import { useReEdit } from './useReEdit'

it('lets a returned document go on in its approval only once its changes are saved', async () => {
  vi.useFakeTimers()
  // Only agreements reach this server, since `updateDetail` is mocked: the first is refused, the
  // second accepted.
  const answers = [refused('该任务已处理'), ok()]
  const sent = fakeServer(() => answers.shift())
  const updateDetail = vi.fn()
  const task = { taskId: 't', processInstanceId: 'p' }
  const detail = reactive({ task, type: { reEdit: 'inPlace' }, form: {}, isPending: true, load: vi.fn() })
  let returned!: ReturnType<typeof useReEdit>
  mount({
    setup() {
      returned = useReEdit(detail as unknown as ApprovalDetail, shallowRef({ updateDetail } as never))
      return () => null
    },
  })
  await returned.reEdit()

  updateDetail.mockResolvedValueOnce(refused('退料数量超出已领数量'))
  // Not awaited; advancing by 0 ms settles the pending promises without letting longer delays run
  // out.
  void returned.submitAgain()
  await vi.advanceTimersByTimeAsync(0)
  expect([sent, returned.isEditing.value]).toEqual([[], true])
  expect(feedback.toast?.text).toBe('退料数量超出已领数量')

  updateDetail.mockResolvedValue(ok())
  void returned.submitAgain()
  await vi.advanceTimersByTimeAsync(0)
  expect([feedback.toast?.text, returned.isEditing.value]).toEqual(['该任务已处理', true])

  void returned.submitAgain()
  await vi.advanceTimersByTimeAsync(0)
  expect(feedback.toast?.text).toBe('操作成功')
  const request = ['/service/api/workflow/agree', expect.objectContaining(task)]
  expect(sent.map(({ path, data }) => [path, data])).toEqual([request, request])
})
