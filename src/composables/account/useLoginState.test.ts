/*
 * Checks that a WeChat sign-in which the server keeps refusing stops after three requests and
 * leaves the store without a token.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { phone } from '@/platform/shell'
import { useUserStore } from '@/stores/userState'
import { fakeServer, refused } from '@/test/fakeServer'
import { useLoginState } from './useLoginState'

it('asks for a session with three codes at most', async () => {
  setActivePinia(createPinia())
  phone.answers.wechatLoginCode = 'code'
  const sent = fakeServer(() => refused())
  await useLoginState().handleWxLogin()
  // Only the last two segments of each path are compared, so a prefix doesn't matter.
  expect(sent.map(({ path }) => path.split('/').slice(-2).join('/'))).toEqual(Array(3).fill('auth/login'))
  expect(useUserStore().Authorization).toBeNull()
})
