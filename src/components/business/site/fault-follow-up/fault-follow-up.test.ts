import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { replace } from '@/core/navigation'
import { onPage, tapOn } from '@/test/pages'
import FaultFollowUp from './index.vue'

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), replace: vi.fn() }))

it('fines what was found at the site and in the tasks where it was found', async () => {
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
  const place = { projectId: '7', taskIdList: '11,12', taskNodeName: '开槽,布线' }
  expect(replace).toHaveBeenCalledWith('work-site-penalty-ticket', expect.objectContaining(place))
})
