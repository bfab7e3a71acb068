import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { useUserStore } from '@/stores/userState'
import { cameraPageAddress } from './cameraPage'

it('writes the values as they stand, but for what would end them', () => {
  setActivePinia(createPinia())
  useUserStore().Authorization = 'a+b='
  const camera = { offlineTime: undefined, deviceId: '7&token=x', deviceNo: '', tabType: 'timeMachine' }
  expect(cameraPageAddress('/cameraH5/camera', camera, { isApp: true })).toBe(
    `${location.origin}/cameras/#/cameraH5/camera?deviceId=7%26token=x&deviceNo=&tabType=timeMachine&token=a%2Bb=&authorization=a%2Bb=&isApp=true`,
  )
})
