/*
 * Checks the two ways in which the app reaches the camera page: the address that it opens, and the
 * messages exchanged with its frame.
 */
import { createPinia, setActivePinia } from 'pinia'
import { effectScope, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { useUserStore } from '@/stores/userState'
import { cameraPageAddress } from './cameraPage'
import { useCameraFrame } from './useCameraFrame'

it('writes the values as they stand, but for what would end them', () => {
  setActivePinia(createPinia())
  useUserStore().Authorization = 'a+b='
  // The undefined value is left out while the empty one stays as `deviceNo=`. `&` and `+` are
  // escaped, but `=` stands as it is.
  const camera = { offlineTime: undefined, deviceId: '7&token=x', deviceNo: '', tabType: 'timeMachine' }
  expect(cameraPageAddress('/cameraH5/camera', camera, { isApp: true })).toBe(
    `${location.origin}/cameras/#/cameraH5/camera?deviceId=7%26token=x&deviceNo=&tabType=timeMachine&token=a%2Bb=&authorization=a%2Bb=&isApp=true`,
  )
})

it('hears and tells only the camera page in its own frame', () => {
  const shown = { postMessage: vi.fn() } as unknown as Window
  const onInfo = vi.fn()
  const scope = effectScope()
  const tell = scope.run(() =>
    useCameraFrame(shallowRef({ contentWindow: shown } as HTMLIFrameElement), { DEVICE_INFO: onInfo }),
  )!
  const say = (data: unknown, source = shown, origin = location.origin) => {
    const event = new MessageEvent('message', { data, origin })
    Object.defineProperty(event, 'source', { value: source })
    dispatchEvent(event)
  }
  const message = { type: 'DEVICE_INFO', data: { isNewDevice: false } }
  say(message, {} as Window)
  say(message, shown, 'https://evil.net')
  say(null)
  // Every plain object inherits `toString`, so a bare lookup by type among the handlers would find
  // a function that nobody registered.
  say({ type: 'toString' })
  expect(onInfo).not.toHaveBeenCalled()
  say(message)
  expect(onInfo).toHaveBeenCalledExactlyOnceWith({ isNewDevice: false })

  tell('START_TALKING', { deviceId: '7' })
  expect(shown.postMessage).toHaveBeenCalledWith({ type: 'START_TALKING', data: { deviceId: '7' } }, location.origin)
  // Stopping the scope must end the listening: the same message sent again leaves the count at
  // one.
  scope.stop()
  say(message)
  expect(onInfo).toHaveBeenCalledOnce()
})
