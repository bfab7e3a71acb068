/*
 * Opens stored documents that each break one rule, submits them and expects a message and no
 * request. `submit` is called on the form object that `DocForm` receives, so no button takes part.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { Component } from 'vue'
import DocForm from '@/components/business/documents/doc-form/index.vue'
import { feedback } from '@/core/feedback'
import ContractChange from '@/pages-project/customer-info/changeProjectContract.vue'
import Quotation from '@/pages-project/customer-info/uploadQuotation.vue'
import Broadcast from '@/pages-project/work-site/broadcast/index.vue'
import { fakeServer, ok } from './fakeServer'
import { onPage } from './pages'

/**
 * Shared by all three forms: it holds no pictures, and both amounts are '0'.
 */
const STORED = {
  ...{ id: '7', customerId: 'c', projectId: 'p', broadcastItems: [{ id: 't', name: '贴砖' }] },
  ...{ quotationAmount: '0', contractAmount: '0', contractChangeType: 'add', contractType: 'contract_custom' },
}
/**
 * Together with no pictures this gives the message "至少上传3张".
 */
const PICTURES = { operator: 'ge', value: '3' }

it.each<[what: string, Component, query: string, said: string]>([
  ['broadcast with too few pictures', Broadcast, 'broadcastId=7', '系统要求必须至少上传3张图片/视频。'],
  ['quotation of nothing', Quotation, 'id=7', '报价金额必须大于0，保留两位小数。'],
  ['change of a contract that costs nothing', ContractChange, 'id=7&noProcessDef=yes', '请输入合同金额'],
])('sends no %s', async (_, of, query, said) => {
  setActivePinia(createPinia())
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('/getByRuleType')) return ok(PICTURES)
    return ok(/info$|detail/i.test(path) ? STORED : null)
  })
  const page = mount(of, onPage('uploadQuotation', query))
  await flushPromises()
  // Drops the requests made while loading, so that what remains comes from submitting.
  sent.length = 0
  await (page.getComponent(DocForm).props() as { form: { submit: () => Promise<void> } }).form.submit()
  // Retries until the toast is there; only then does an empty `sent` prove anything.
  await vi.waitFor(() => expect(feedback.toast?.text).toBe(said))
  expect(sent).toEqual([])
})
