import type { AuditType, NextActivityUser, ProcessStartInfo, WorkflowAuditConfig } from '@/api/approval'
import { apiTenantSwitchConfigGetBySwitchType } from '@/api/tenant'
import { apiWorkflowNextActivityUser } from '@/api/workflow'
import { showConfirm, showToast } from '@/core/feedback'
import { APPROVAL_UNKNOWN, findConfigs, type ApprovalQuery } from '../approval/useApprovalStart'

/** Main materials for a customer, and auxiliary ones for a site. */
const KINDS = {
  sale: {
    usual: 'SALE_ORDER',
    beyond: 'SALE_ORDER_EXCESS',
    automatic: 'SUPPLIER_DIRECT_PROCUREMENT_AUTOMATED_SALE_ORDER',
  },
  picking: {
    usual: 'PROJECT_MATERIAL',
    beyond: 'PROJECT_MATERIAL_EXCESS',
    automatic: 'SUPPLIER_DIRECT_PROCUREMENT_AUTOMATED_PICKING_ORDER',
  },
} as const

/** "choose" where the user says which of several processes it is; where nobody does, the single one counts. */
type Lookup = ApprovalQuery['lookup']

/** How a document starts: through an approval, or at once where `config` is missing. */
export interface Placement {
  auditType: AuditType
  customerId: string
  config?: WorkflowAuditConfig
  /** The company lets the order through without asking anybody. */
  isAutomatic?: boolean
  /** All processes that the user may choose from. */
  processes: WorkflowAuditConfig[]
}

function tellUnknown() {
  showToast(APPROVAL_UNKNOWN)
  return null
}

/** Null when it could not be learnt, which the user then knows: a failed question never means "no approval". */
export async function findApproval(
  auditType: AuditType,
  customerId: string,
  lookup?: Lookup,
): Promise<Placement | null> {
  const processes = await findConfigs({ auditType, customerId, lookup })
  if (!processes) return tellUnknown()
  return { auditType, customerId, config: processes.find((process) => process.processDefinitionId), processes }
}

interface Order {
  kind: keyof typeof KINDS
  customerId: string
  /** It goes beyond what was reckoned with for the customer or the site. */
  isBeyond: boolean
  lines: { purchaseMethods?: string }[]
  lookup?: Lookup
}

/** The company may let orders through that its suppliers deliver without its store; null when that could not be learnt. */
async function isAutomatic({ kind, lines }: Order) {
  if (!lines.length || lines.some((line) => line.purchaseMethods !== 'SUPPLIER_DIRECT_PROCUREMENT')) return false
  const reply = await apiTenantSwitchConfigGetBySwitchType(KINDS[kind].automatic).catch(() => null)
  return reply?.status ? reply.data?.enabled === 1 : null
}

/** Decides how an order starts, each time anew; null when that could not be learnt, and nothing may be placed. */
export async function decidePlacement(order: Order): Promise<Placement | null> {
  const { usual, beyond } = KINDS[order.kind]
  if (order.isBeyond) {
    const excess = await findApproval(beyond, order.customerId, order.lookup)
    if (!excess || excess.config) return excess
  }
  const goesThrough = await isAutomatic(order)
  if (goesThrough === null) return tellUnknown()
  if (goesThrough) {
    return { auditType: usual, customerId: order.customerId, processes: [], isAutomatic: true }
  }
  return findApproval(usual, order.customerId, order.lookup)
}

/**
 * Starts the approval with everybody who may decide its next steps; null where none applies, false when they could not
 * be learnt, which the user then knows.
 */
export async function startWithAll({ config, customerId }: Placement): Promise<ProcessStartInfo | null | false> {
  if (!config) return null
  const { processDefinitionId } = config
  const reply = await apiWorkflowNextActivityUser({ processDefinitionId, customerId }).catch(() => null)
  if (!reply?.status) {
    showToast('审批人获取失败，请稍后重试')
    return false
  }
  return { processDefinitionId, nextActivityUserList: reply.data ?? [], comment: '' }
}

const namesOf = (steps: NextActivityUser[]) =>
  steps.flatMap(({ userList = [] }) => userList.map(({ name }) => name)).join(',')

/** Tells who decides next; resolves once the user has read it. */
export const tellOfApproval = (whatWasDone: string, { nextActivityUserList }: ProcessStartInfo) =>
  showConfirm({
    title: '温馨提示',
    content: `${whatWasDone}当前状态：审批中，审批人：${namesOf(nextActivityUserList)}`,
    showCancel: false,
  }).catch(() => {})
