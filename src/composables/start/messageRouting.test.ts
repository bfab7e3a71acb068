/*
 * Checks which page a `businessId` leads to and which records are asked about first. Navigation
 * and the scope check are mocks that only record their calls, while `openMessage` runs its real
 * route table. Storage and the user store are real, so the setup before each test undoes what
 * another could leave behind.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { push, replaceAll } from '@/core/navigation'
import { getStorageJson, removeStorage } from '@/core/storage'
import { useUserStore } from '@/stores/userState'
import { checkDataScope } from '../record/dataScope'
import { openMessage } from './messageRouting'

vi.mock('@/core/navigation')
vi.mock('../record/dataScope')

beforeEach(() => {
  setActivePinia(createPinia())
  vi.clearAllMocks()
  // Clearing drops the recorded calls; the answer is set again because a test below makes it a
  // refusal.
  vi.mocked(checkDataScope).mockResolvedValue(true)
  // A new store does not empty the storage, and a leftover mark would break the check for null.
  removeStorage('followUpTime')
})

const opened = () => vi.mocked(push).mock.calls[0]
const asked = () => vi.mocked(checkDataScope).mock.calls.map((scope) => scope.join(' '))

// A row holds the id, the opener, the page, params that must be among those passed, and the checks
// in order. `dispatch_7_8` asks about project 7, then customer 8 for a push, but only project 7
// from the centre.
it.each([
  ['workflowTask_7', 'centre', 'flow-details', { id: '7' }, []],
  ['ccAuditApply_7', 'centre', 'flow-details', { processInstanceId: '7', source: 'view_audit_detail' }, []],
  ['newTask_7', 'push', 'todo-index', { id: '7' }, []],
  ['newTask_7', 'centre', 'todo-index', {}, []],
  ['newProject_7', 'centre', 'project-detail', { id: '7' }, ['project 7']],
  ['projectTaskDelay_7', 'push', 'project-detail', { momentType: 'postpone' }, ['project 7']],
  ['deviceProblem_7', 'push', 'project-detail', { momentType: 'inspection' }, []],
  ['deviceProblem_7', 'centre', 'project-detail', { momentType: 'inspection' }, ['project 7']],
  ['dispatch_7_8', 'push', 'project-detail', { id: '7', currentTab: '' }, ['project 7', 'customer 8']],
  ['dispatch_7_8', 'centre', 'project-detail', { id: '7', currentTab: '' }, ['project 7']],
  ['projectModify_null_8', 'push', 'customer-info-index', { id: '8', tagsChecked: 'hetong' }, ['customer 8']],
  ['projectModify__8', 'centre', 'customer-info-index', { id: '8', tab: 'ContractQuotation' }, ['customer 8']],
  ['receiptReminder_pickingOrder_9', 'push', 'work-site-material-bill', { type: 'view', id: '9' }, []],
  ['splitOrderFailure_saleOrder_9', 'push', 'work-site-main-material-bill-detail', { type: 'view', id: '9' }, []],
  ['supplierReturn_saleOrder_9', 'centre', 'work-site-main-material-bill-detail', { id: '9' }, []],
  ['broadcastUnqualified_3', 'centre', 'from-message-list', { batchId: '3', type: 'broadcastUnqualified' }, []],
] as const)('%s opened by %s leads to %s', async (businessId, by, page, params, scopes) => {
  await openMessage(businessId, by)
  expect(opened()).toEqual([page, expect.objectContaining(params)])
  expect(asked()).toEqual(scopes)
})

it('opens nothing without a page, a record or the right to see it', async () => {
  await openMessage('stockAlerts_null', 'centre')
  await openMessage('supplierReturn_saleOrder_9', 'push')
  await openMessage('splitOrderFailure_saleOrder', 'push')
  // An empty id is no project, and for a push the customer route wants the literal "null", so
  // neither route matches.
  await openMessage('dispatch__9', 'push')
  await openMessage('dispatch_null_null', 'centre')
  // A route is found this time; the refused scope alone stops it.
  vi.mocked(checkDataScope).mockResolvedValue(false)
  await openMessage('newProject_7', 'centre')
  expect(push).not.toHaveBeenCalled()
})

it('leads to the follow-ups of today only who may see them', async () => {
  useUserStore().permissionButton = []
  const mayOpen = vi.spyOn(useUserStore(), 'checkPermissionBtn').mockReturnValue(false)
  await openMessage('customerPage_null', 'centre')
  expect(replaceAll).not.toHaveBeenCalled()
  // From the centre the mark is written only once the permission is confirmed.
  expect(getStorageJson('followUpTime')).toBeNull()
  mayOpen.mockReturnValue(true)
  await openMessage('customerPage_null', 'centre')
  expect(replaceAll).toHaveBeenCalledWith('project', { currentTab: 'service' })
  expect(getStorageJson('followUpTime')).toBe('query')
})
