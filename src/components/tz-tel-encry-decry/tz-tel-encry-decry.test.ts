/*
 * Checks how phone numbers are masked and who may uncover them. The user store holds the
 * permissions, and the button appears only when the permission asked for is among them.
 */
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it } from 'vitest'
import { useUserStore } from '@/stores/userState'
import TelEncryDecry from './index.vue'

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().permissionButton = ['/project/project/showTel']
})

describe('tz-tel-encry-decry', () => {
  // The four digits after the first three are hidden, also behind a country code or in a number
  // one digit too long. The landline number stays as it is, and null gives an empty text.
  it.each([
    ['13812345678', '138****5678'],
    ['+86 13812345678', '+86 138****5678'],
    ['138123456789', '138****56789'],
    ['0571-88886666', '0571-88886666'],
    [null, ''],
  ])('shows %s as %s', (tel, shown) => {
    expect(mount(TelEncryDecry, { props: { tel } }).text()).toBe(shown)
  })

  it('reveals the number to who may see it, until another one comes', async () => {
    const wrapper = mount(TelEncryDecry, { props: { tel: '13812345678', permission: '/project/project/showTel' } })
    await wrapper.get('button').trigger('click')
    expect(wrapper.text()).toBe('13812345678')
    // Uncovering holds for one number only; the next one arrives masked.
    await wrapper.setProps({ tel: '13912345678' })
    expect(wrapper.text()).toBe('139****5678')

    await wrapper.setProps({ permission: '/project' })
    expect(wrapper.find('button').exists()).toBe(false)
  })
})
