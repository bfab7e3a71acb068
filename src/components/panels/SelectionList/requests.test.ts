import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { defineComponent, h } from 'vue'
import SharePanel from '@/components/business/share/share-panel/index.vue'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { feedback } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import SelectionRequests from './SelectionRequests.vue'

it.each([
  ['a final selection', 1, [], ''],
  ['no draft', 0, [], '您暂时没有该页面的访问权限，请联系管理员'],
  ['no draft, which leads to who may finish it', 0, ['/project/service/myServe/materialSelection'], 'select'],
])('gives its owner %s to sign', async (_, materialSelectFinalDraft, permissionButton, next) => {
  setActivePinia(createPinia())
  useUserStore().permissionButton = permissionButton
  fakeServer(() => ok({ id: 'c', materialSelectFinalDraft }))
  const context = { customerId: 'c', tableType: 'myServe', house: {} } as RecordContext
  const events: string[] = []
  const onSelect = () => void events.push('select')
  const panel = defineComponent({
    setup: () => (provideRecordContext(context), () => h(SelectionRequests, { maySign: true, onSelect })),
  })
  const wrapper = mount(panel, onPage('customer-info-index'))
  await wrapper.get('button').trigger('click')
  await flushPromises()
  const card = wrapper.getComponent(SharePanel).props('shareData')
  expect([card?.toPathName, card?.customerId]).toEqual(
    next ? [undefined, undefined] : ['material-selection-listConfirm', 'c'],
  )
  if (!next) return
  expect(feedback.modal?.content).toBe('当前客户没有选材终稿，无法发起签字。')
  feedback.modal!.close({ confirm: true, content: '' })
  await flushPromises()
  expect([...events, feedback.modal?.content]).toContain(next)
})
