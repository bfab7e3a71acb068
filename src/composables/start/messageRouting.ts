import { showToast } from '@/core/feedback'
import { push, replaceAll, type PageParams } from '@/core/navigation'
import type { RouteName } from '@/core/routes'
import { setStorageJson } from '@/core/storage'
import { useUserStore } from '@/stores/userState'
import { checkDataScope } from '../record/dataScope'
import { findKind, RECORD_KINDS } from '../site/recordKinds'

/** Who opens the message: a tap on a notification or the message centre. They differ in what they check. */
type Opener = 'push' | 'centre'
type Scope = [kind: 'project' | 'customer', id: string]

/** What a message concerns: its `businessId` is "type_id_extra". */
interface Reference {
  type: string
  id: string
  extra: string
  by: Opener
}

interface MessageRoute {
  types: string[]
  when?: (message: Reference) => boolean
  page: RouteName
  params: (message: Reference) => PageParams
  /** The records that the user must be allowed to see. */
  scopes?: (message: Reference) => Scope[]
}

/** Notifications of these open the site without a check. */
const UNCHECKED = ['deviceProblem', 'stopOrReturnProject']
const FOLLOW_UP_PERMISSION = '/project/service/myServe'

/** The server writes "null" where a message has no record of that kind. */
const isPresent = (id: string) => !!id && id !== 'null'
const isContract = (type: string) => type === 'projectModify'
const projectScope = ({ id }: Reference): Scope[] => [['project', id]]
/** Returns to suppliers are opened from the message centre only. */
const isBill = (kind: string) => (message: Reference) =>
  message.id === kind && (message.by === 'centre' || (!!message.extra && message.type !== 'supplierReturn'))

const MATERIAL_TYPES = ['splitOrderFailure', 'receiptReminder', 'supplierReturn']

export const MessageRouting: MessageRoute[] = [
  { types: ['workflowTask', 'auditApply', 'auditNoPass'], page: 'flow-details', params: ({ id }) => ({ id }) },
  {
    types: ['ccAuditApply', 'auditPass'],
    page: 'flow-details',
    params: ({ id }) => ({ processInstanceId: id, source: 'view_audit_detail' }),
  },
  { types: ['newTask'], page: 'todo-index', params: ({ id, by }) => (by === 'push' ? { id } : {}) },
  { types: ['deviceOffline'], page: 'project-detail', params: ({ id }) => ({ id }) },
  {
    types: ['completeDelay', 'constructDelay', 'newProject'],
    page: 'project-detail',
    params: ({ id }) => ({ id }),
    scopes: projectScope,
  },
  {
    types: Object.values(RECORD_KINDS).flatMap(({ message }) => message ?? []),
    page: 'project-detail',
    params: ({ id, type }) => ({ id, momentType: findKind('message', type), currentInspectionTab: 'problem' }),
    scopes: (message) => (message.by === 'push' && UNCHECKED.includes(message.type) ? [] : projectScope(message)),
  },
  {
    types: ['projectModify', 'dispatch'],
    when: ({ id }) => isPresent(id),
    page: 'project-detail',
    params: ({ id, type }) => ({ id, currentTab: isContract(type) ? 'ContractQuotation' : '' }),
    scopes: ({ id, extra, by }) => [
      ['project', id],
      ...(by === 'push' && isPresent(extra) ? [['customer', extra] as Scope] : []),
    ],
  },
  {
    types: ['projectModify', 'dispatch'],
    when: ({ id, extra, by }) => isPresent(extra) && (by === 'centre' || id === 'null'),
    page: 'customer-info-index',
    params: ({ extra, type }) => ({
      id: extra,
      tab: isContract(type) ? 'ContractQuotation' : '',
      tagsChecked: isContract(type) ? 'hetong' : '',
    }),
    scopes: ({ extra }) => [['customer', extra]],
  },
  { types: ['tipAdd'], page: 'precautions-list', params: ({ id }) => ({ fromType: 'project', customerId: id }) },
  {
    types: MATERIAL_TYPES,
    when: isBill('pickingOrder'),
    page: 'work-site-material-bill',
    params: ({ extra }) => ({ type: 'view', id: extra }),
  },
  {
    types: MATERIAL_TYPES,
    when: isBill('saleOrder'),
    page: 'work-site-main-material-bill-detail',
    params: ({ extra }) => ({ type: 'view', id: extra }),
  },
  {
    types: ['broadcastUnqualified', 'inspectionUnqualified'],
    when: ({ by }) => by === 'centre',
    page: 'from-message-list',
    params: ({ id, type }) => ({ batchId: id, type }),
  },
]

/** The customer tab shows the follow-ups that are due today when it finds the mark. */
async function openFollowUps(by: Opener) {
  const mark = () => setStorageJson('followUpTime', 'query')
  if (by === 'push') mark()
  const user = useUserStore()
  if (!(await user.learnRights().catch(() => false))) return
  if (!user.checkPermissionBtn(FOLLOW_UP_PERMISSION)) {
    return showToast('暂无查看权限,请联系管理员开通')
  }
  if (by === 'centre') mark()
  await replaceAll('project', { currentTab: 'service' })
}

/** Opens the page that a message concerns, if it has one and the user may see the record. */
export async function openMessage(businessId: string, by: Opener) {
  const [type = '', id = '', extra = ''] = businessId.split('_')
  if (type === 'customerPage') return openFollowUps(by)
  const message: Reference = { type, id, extra, by }
  const route = MessageRouting.find(({ types, when }) => types.includes(type) && (when?.(message) ?? true))
  if (!route) return
  for (const [scope, record] of route.scopes?.(message) ?? []) {
    if (!(await checkDataScope(scope, record))) return
  }
  await push(route.page, route.params(message))
}
