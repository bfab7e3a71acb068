/*
 * Checks the gate in front of a customer or project: the server names a scope, and the user must
 * hold the permission built from type and scope.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { showToast } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { checkDataScope } from './dataScope'

vi.mock(import('@/core/feedback'), async (original) => ({ ...(await original()), showToast: vi.fn() }))

beforeEach(() => {
  setActivePinia(createPinia())
  // One scope per type, so the same scope passes for one type and fails for the other.
  useUserStore().permissionButton = ['/project/service/myServe', '/project/project/myManage']
  vi.mocked(showToast).mockClear()
})

it.each([
  ['customer', 'myServe', true],
  ['customer', 'myManage', false],
  ['project', 'myManage', true],
  ['project', null, false],
] as const)('opens a %s that the user meets as %s: %s', async (type, scope, allowed) => {
  // A null scope matches no permission, so it is refused with the toast.
  fakeServer(() => ok(scope))
  expect(await checkDataScope(type, '7')).toBe(allowed)
  expect(vi.mocked(showToast).mock.calls).toEqual(allowed ? [] : [['您已无权限查看该用户信息']])
})

it('opens nothing without an id or an answer', async () => {
  const sent = fakeServer(() => refused())
  expect(await checkDataScope('customer', '')).toBe(false)
  // An empty id is turned away before any request.
  expect(sent).toHaveLength(0)
  expect(await checkDataScope('customer', '7')).toBe(false)
})
