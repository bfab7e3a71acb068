/*
 * Launches the app and plays another tab by dispatching storage events by hand, since a browser
 * sends none to the tab that writes.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { phone } from '@/platform/shell'
import { useUserStore } from '@/stores/userState'
import { onLaunch } from './startApp'

it('begins anew once, however often another tab writes the session that it has begun', () => {
  setActivePinia(createPinia())
  phone.answers.restartApp = undefined
  const key = useUserStore().$id
  onLaunch()
  const restarts = () => phone.calls.filter(({ name }) => name === 'restartApp').length
  const hear = () => dispatchEvent(new StorageEvent('storage', { key }))
  hear()
  expect(restarts()).toBe(0)
  localStorage.setItem(key, JSON.stringify({ session: 1, Authorization: 'other' }))
  hear()
  // The stored session still differs, but a restart is already under way.
  hear()
  expect(restarts()).toBe(1)
})
