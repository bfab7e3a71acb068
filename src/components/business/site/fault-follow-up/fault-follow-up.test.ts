/*
 * Checks the step from a found fault to a fine. `fine` sets the user's rights, offers the
 * follow-up for two tasks and taps the button for a fine; the component then asks the server which
 * data scope the site belongs to and checks the right for that scope. The outcome is read from the
 * mocked `replace`, the shared modal or the emitted events.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import FollowUpOffer from '@/components/business/record/follow-up-offer/index.vue'
import { feedback } from '@/core/feedback'
import { createEntry, navigation, replace } from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import FaultFollowUp from './index.vue'

// The rest of the navigation stays real, because the tests create pages and push onto its stack.
vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), replace: vi.fn() }))

/** Somebody with these rights has found a fault in two tasks, and fines it. */
async function fine(rights: string[], scope: unknown = ok('myServe')) {
  // The mock lives as long as the file, so calls of an earlier test have to be forgotten.
  vi.mocked(replace).mockClear()
  setActivePinia(createPinia())
  useUserStore().permissionButton = rights
  fakeServer(({ path }) => (path.endsWith('/dataScope/belong') ? scope : ok()))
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
  return wrapper
}

it('fines what was found at the site and in the tasks where it was found', async () => {
  await fine(['/project/project/myServe/penaltyTicket'])
  // Both tasks go into one fine, their ids and names joined with commas in the same order.
  const place = { projectId: '7', taskIdList: '11,12', taskNodeName: '开槽,布线' }
  expect(replace).toHaveBeenCalledWith('work-site-penalty-ticket', expect.objectContaining(place))
})

it('lets nobody fine who may not do so on the site', async () => {
  // The right belongs to the same scope, myServe, but covers inspections and not fines.
  await fine(['/project/project/myServe/inspection'])
  expect(replace).not.toHaveBeenCalled()
  expect(feedback.modal?.content).toContain('当前账号暂无此权限')
})

it.each<[who: string, leave: (offer: VueWrapper) => unknown]>([
  ['has declined', (offer) => tapOn(offer, '不了，查看巡检')],
  ['has gone to another page', () => navigation.stack.push(createEntry(routeByName('workbench'), '', 2))],
])('opens no fine for who %s before the rights were known', async (_, leave) => {
  let answer = (_: unknown) => {}
  const offer = await fine(['/project/project/myServe/penaltyTicket'], new Promise((resolve) => (answer = resolve)))
  await leave(offer)
  // The right is granted here, so leaving is the one reason why no fine opens.
  answer(ok('myServe'))
  await flushPromises()
  expect(offer.getComponent(FollowUpOffer).emitted('penalise')).toBeUndefined()
})
