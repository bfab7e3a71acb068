/*
 * Loads a plan of one node and one task under different data scopes and counts what can be chosen.
 * It also tells apart the reasons for an empty choice: rights denied, rights not learnt, or
 * nothing that fits the purpose.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { useChoosablePlan } from './useChoosablePlan'

const TASK = { id: '2', name: '墙地砖铺贴', type: 1, status: 0 }
const PLAN = [{ id: '1', name: '泥瓦工程', type: 1, status: 0, childrenList: [TASK] }]
/**
 * Both items have status 0, so reopening fits neither of them; that is no matter of rights, and
 * isDenied stays false.
 */
const REOPEN = { finishedCancel: 'true', completeSelect: 'true' }

it.each<[situation: string, scope: unknown, opening: Parameters<typeof useChoosablePlan>[1], shown: object]>([
  ['all that the user may work on', ok('myServe'), {}, { open: 2 }],
  ['the same where a colleague’s site was met among those served', ok(), { tableType: 'myServe' }, { open: 2 }],
  ['nothing, for want of rights', ok('myCreate'), {}, { isDenied: true }],
  ['nothing, to somebody who has no part in the site', ok(), {}, { isDenied: true }],
  ['nothing, while the rights are unknown', new Error('offline'), {}, { isLost: true }],
  ['nothing, where nothing has been finished', ok('myServe'), REOPEN, {}],
])('offers %s', async (_, scope, opening, shown) => {
  setActivePinia(createPinia())
  // The only right is for broadcasts in myServe, so the same plan offers nothing under myCreate.
  useUserStore().permissionButton = ['/project/project/myServe/broadcast']
  fakeServer(({ path }) => (path.endsWith('/dataScope/belong') ? scope : ok(PLAN)))
  const plan = useChoosablePlan('7', opening)
  await plan.list.reload()
  const open = plan.items.value.filter(({ disabled }) => !disabled).length
  const found = { open, isLost: plan.isLost.value, isDenied: plan.isDenied.value }
  // The defaults come first, so a row names only what differs from them.
  expect(found).toEqual({ open: 0, isLost: false, isDenied: false, ...shown })
})
