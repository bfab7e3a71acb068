import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { replace } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import FaultFollowUp from './index.vue'

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), replace: vi.fn() }))

/** Somebody with these rights has found a fault in two tasks, and fines it. */
async function fine(rights: string[]) {
  vi.mocked(replace).mockClear()
  setActivePinia(createPinia())
  useUserStore().permissionButton = rights
  fakeServer(({ path }) => ok(path.endsWith('/dataScope/belong') ? 'myServe' : null))
  const wrapper = mount(FaultFollowUp, {
    props: { kind: 'inspection' },
    ...onPage('work-site-inspection', 'projectId=7', { stubs: { teleport: true } }),
  })
  const tasks = [
    { id: '11', name: '开槽' },
    { id: '12', name: '布线' },
  ]
  wrapper.vm.offer({ projectId: '7', tasks, faults: [] })
  await flushPromises()
  await tapOn(wrapper, '发起罚单')
}

it('fines what was found at the site and in the tasks where it was found', async () => {
  await fine(['/project/project/myServe/penaltyTicket'])
  const place = { projectId: '7', taskIdList: '11,12', taskNodeName: '开槽,布线' }
  expect(replace).toHaveBeenCalledWith('work-site-penalty-ticket', expect.objectContaining(place))
})

it('lets nobody fine who may not do so on the site', async () => {
  await fine(['/project/project/myServe/inspection'])
  expect(replace).not.toHaveBeenCalled()
  expect(feedback.modal?.content).toContain('当前账号暂无此权限')
})
