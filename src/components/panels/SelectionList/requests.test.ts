/*
 * Checks who gets from the selection panel to the page for selecting materials or to the card for
 * signing. `open` mounts the panel for a user with the given permissions, and the tests then tap a
 * button and look at the `push` spy and the current dialog. These two tell a page opened, a
 * refusal and silence apart.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import SharePanel from '@/components/business/share/share-panel/index.vue'
import { provideRecordContext, type RecordContext } from '@/composables/record/recordContext'
import { feedback } from '@/core/feedback'
import { push } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage, tapOn } from '@/test/pages'
import SelectionList from './index.vue'

vi.mock('@/core/navigation', async (original) => ({ ...(await original<object>()), push: vi.fn() }))

const MAY_SELECT = ['/project/service/myServe/materialSelection']
const REFUSAL = '您暂时没有该页面的访问权限，请联系管理员'
const SPACE = { id: 's', space: '客厅', personalizedType: 'MATERIAL_PACKAGE', children: [] }

/** What has been selected with a customer, to somebody with these rights. */
async function open(permissionButton: string[], { final = 0, rights = {} } = {}) {
  setActivePinia(createPinia())
  useUserStore().permissionButton = permissionButton
  fakeServer(({ path }) => {
    if (path.endsWith('/customer/info')) return ok({ id: 'c', materialSelectFinalDraft: final })
    // The path ending in `/enabled` gets true, and other paths besides the list get null, since
    // `false || null` is null.
    return ok(path.endsWith('/material/list') ? [SPACE] : path.endsWith('/enabled') || null)
  })
  // `rights` is spread last, so that a test can replace any part of the context.
  const context = { customerId: 'c', tableType: 'myServe', house: {}, operable: true, platform: 'B', ...rights }
  const panel = defineComponent({
    setup: () => (provideRecordContext(context as unknown as RecordContext), () => h(SelectionList)),
  })
  const wrapper = mount(panel, onPage('customer-info-index'))
  await flushPromises()
  return wrapper
}

beforeEach(() => {
  // The spy and the dialog belong to modules that the tests share; what one test leaves there
  // would count in the next.
  vi.clearAllMocks()
  feedback.modal = null
})

it('gives its owner a final selection to sign', async () => {
  // The user has no permission at all, yet a final selection can be shared for signing.
  const panel = await open([], { final: 1 })
  await tapOn(panel, '发起签字')
  const card = panel.getComponent(SharePanel).props('shareData')
  expect(card).toMatchObject({ toPathName: 'material-selection-listConfirm', customerId: 'c' })
})

it.each([
  ['编辑选材', MAY_SELECT],
  ['编辑选材', []],
  ['发起签字', MAY_SELECT],
  ['发起签字', []],
])('leads by %s to the selection only who may select: %j', async (button, rights) => {
  const panel = await open(rights)
  await tapOn(panel, button)
  // Without a final draft the signing button first explains itself in a dialog; after confirmation
  // it must end where the edit button does.
  if (button === '发起签字') {
    expect(feedback.modal?.content).toBe('当前客户没有选材终稿，无法发起签字。')
    feedback.modal!.close({ confirm: true, content: '' })
    await flushPromises()
  }
  const opened = vi.mocked(push).mock.calls.map(([name]) => name)
  // With the permission a page opens and no dialog is left; without it nothing opens and the
  // refusal is shown.
  expect([opened, feedback.modal?.content]).toEqual(rights.length ? [['material-selection'], undefined] : [[], REFUSAL])
})

it('says nothing of missing rights that could not be read', async () => {
  // The rights failed to load and `ensure` yields false, so it is unknown whether the user may
  // select, and a refusal would claim too much.
  const panel = await open([], { rights: { rights: { state: 'error', ensure: async () => false } } })
  await tapOn(panel, '编辑选材')
  expect([vi.mocked(push).mock.calls, feedback.modal]).toEqual([[], null])
})
