/*
 * Pins both addresses down to the letter. The frame's address carries the store's token twice; the
 * page's leaves both places empty, although the same token is still in the store.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useUserStore } from '@/stores/userState'
import { cameraFrameAddress, cameraPageAddress } from './cameraPage'

const CAMERAS = `${location.origin}/cameras/#/cameraH5`

it('writes the values as they stand, but for what would end them', () => {
  setActivePinia(createPinia())
  useUserStore().Authorization = 'a+b='
  // An undefined value drops out with its name, while an empty one stays as `deviceNo=`.
  const camera = { offlineTime: undefined, deviceId: '7&token=x', deviceNo: '' }
  expect(cameraFrameAddress(camera)).toBe(`${CAMERAS}?deviceId=7%26token=x&deviceNo=&token=a%2Bb=&authorization=a%2Bb=`)
  // Everybody can read this one.
  expect(cameraPageAddress({ deviceId: '7', tabType: 'timeMachine' }, { isApp: true })).toBe(
    `${CAMERAS}/camera?deviceId=7&tabType=timeMachine&token=&authorization=&isApp=true`,
  )
})
