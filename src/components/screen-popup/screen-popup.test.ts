/*
 * Mounts the filter drawer, taps buttons by their text and compares the values that result. The
 * drawer writes into the groups it was given, so values() sees choices before they are confirmed,
 * while confirmed() reads the lists handed out by 确定 and 重置. The third group depends on the second
 * through needs.
 */
import { mount } from '@vue/test-utils'
import { describe, expect, it } from 'vitest'
import { nextTick, ref } from 'vue'
import type { ScreenOptionGroup } from '@/core/kit'
import ScreenPopup from './index.vue'

const option = (label: string, value: string) => ({ label, value })

function drawer(further: ScreenOptionGroup[] = []) {
  const groups: ScreenOptionGroup[] = [
    {
      key: 'customerStatusList',
      label: '客户状态',
      multiple: true,
      options: [option('已签约', 'sign'), option('施工中', 'work')],
    },
    {
      key: 'deviceBindStatus',
      label: '摄像头绑定状态',
      value: null,
      options: [option('已绑定', 'BING'), option('已解绑', 'UN_BING'), option('不限', '')],
    },
    {
      key: 'cameraOnlineStatus',
      label: '摄像头设备状态',
      value: null,
      needs: { deviceBindStatus: 'BING' },
      options: [option('在线', 'online')],
    },
    ...further,
  ]
  const data = ref(groups)
  const wrapper = mount(ScreenPopup, { props: { modelValue: true, optionData: data.value } })
  const button = (text: string) => wrapper.findAll('button').find((element) => element.text() === text)
  const values = () => data.value.map(({ value }) => value)
  const confirmed = () => wrapper.emitted<[ScreenOptionGroup[]]>('confirm')!.map(([given]) => given.map((g) => g.value))
  return { wrapper, button, values, confirmed, tap: (text: string) => button(text)!.trigger('click') }
}

describe('the filter drawer', () => {
  it('asks for the camera state only where a camera is bound, and forgets it with the binding', async () => {
    const { button, tap, values } = drawer()
    expect(button('在线')).toBeUndefined()

    await tap('已绑定')
    await tap('在线')
    expect(values()).toEqual([undefined, 'BING', 'online'])

    await tap('已解绑')
    // Another binding hides the dependent group and sets its value to null; a value left behind
    // would go on filtering unseen.
    expect(values()).toEqual([undefined, 'UN_BING', null])
    expect(button('在线')).toBeUndefined()

    await tap('已绑定')
    await tap('在线')
    await tap('已绑定')
    // Tapping the chosen option again takes it back, and the camera state goes with it.
    expect(values()).toEqual([undefined, null, null])
  })

  it('takes several values where it may, and none for an empty one', async () => {
    const { tap, values } = drawer()
    await tap('施工中')
    await tap('已签约')
    await tap('施工中')
    await tap('不限')
    // 施工中 was tapped twice and is gone again, while 不限 ends up as null, like a group left
    // untouched.
    expect(values()).toEqual([['sign'], null, null])
  })

  it('keeps one of the choices where one always holds', async () => {
    const options = [option('我创建的', 'created'), option('我管理的', 'managed')]
    const { tap, values } = drawer([{ key: 'scope', label: '分类', fallback: 'managed', value: 'managed', options }])
    const scopes = []
    // With a fallback a second tap does not clear the choice, and reset returns to 'managed'
    // rather than to null.
    for (const text of ['我创建的', '我创建的', '重置']) {
      await tap(text)
      scopes.push(values()[3])
    }
    expect(scopes).toEqual(['created', 'created', 'managed'])
  })

  it('hands over a copy that later taps leave alone, and clears everything on reset', async () => {
    const { wrapper, tap, confirmed } = drawer()
    await tap('已签约')
    await tap('确定')
    expect(wrapper.emitted('update:modelValue')).toEqual([[false]])

    await wrapper.setProps({ modelValue: true })
    // Tapped after confirming: if the same array had been handed over, the first payload would now
    // hold 'work' too.
    await tap('施工中')
    expect(confirmed()).toEqual([[['sign'], null, null]])

    // Reset confirms as well, so a second payload arrives; the group with several values becomes
    // an empty list, the others null.
    await tap('重置')
    await nextTick()
    expect(confirmed()).toEqual([
      [['sign'], null, null],
      [[], null, null],
    ])
  })
})
