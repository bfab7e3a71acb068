import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { reactive, shallowRef } from 'vue'
import { feedback } from '@/core/feedback'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import type { ApprovalDetail } from './useApprovalDetail'
import { useReEdit } from './useReEdit'

it('lets a returned document go on in its approval only once its changes are saved', async () => {
  vi.useFakeTimers()
  const sent = fakeServer(() => ok())
  const updateDetail = vi.fn()
  const task = { taskId: 't', processInstanceId: 'p' }
  const detail = reactive({ task, type: { reEdit: 'inPlace' }, form: {}, isPending: true })
  let returned!: ReturnType<typeof useReEdit>
  mount({
    setup() {
      returned = useReEdit(detail as unknown as ApprovalDetail, shallowRef({ updateDetail } as never))
      return () => null
    },
  })
  await returned.reEdit()

  updateDetail.mockResolvedValueOnce(refused('退料数量超出已领数量'))
  void returned.submitAgain()
  await vi.advanceTimersByTimeAsync(0)
  expect([sent, returned.isEditing.value]).toEqual([[], true])
  expect(feedback.toast?.text).toBe('退料数量超出已领数量')

  updateDetail.mockResolvedValueOnce(ok())
  void returned.submitAgain()
  await flushPromises()
  expect(sent.map(({ path, data }) => [path, data])).toEqual([
    ['/service/api/workflow/agree', expect.objectContaining(task)],
  ])
})
