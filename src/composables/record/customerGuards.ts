import { apiCostSchemeGetByCustomerId, apiCustomerContractList, type CustomerContract } from '@/api/contract'
import { withOverlay } from '@/core/feedback'
import { showNotice } from './confirmCall'
import type { Action } from './useActions'

/** What these tests need to know, whether the action is offered for a customer or for the customer's site. */
export interface CustomerHost {
  readonly customerId: string
  /** Shows the change orders that are in force; the held-back action runs when the user insists. */
  warnOfChangeOrders: (changeOrders: CustomerContract[], heldBack: () => unknown) => void
}

/** The project's costs are controlled, so there are figures to show. */
export async function hasCostScheme({ customerId }: CustomerHost, { name }: { name: string }) {
  const reply = await withOverlay(() => apiCostSchemeGetByCustomerId({ customerId })).catch(() => null)
  const isControlled = !!(reply?.status && reply.data?.controlMethod)
  if (!isControlled) showNotice(`该客户还未进行新成控，暂无${name}数据。`)
  return isControlled
}

const isApprovedChangeOrder = ({ contractChangeType, auditStatus }: CustomerContract) =>
  !!contractChangeType && (auditStatus === 'pass' || auditStatus === 'auto_pass')

/** The last test of an action that begins a change order: earlier ones are pointed out first. */
export async function noApprovedChangeOrders<Host extends CustomerHost>(host: Host, action: Action<Host>) {
  const { customerId } = host
  const reply = await withOverlay(() => apiCustomerContractList({ customerId })).catch(() => null)
  if (!reply?.status) return false
  const approved = (reply.data ?? []).filter(isApprovedChangeOrder)
  if (approved.length) host.warnOfChangeOrders(approved, () => action.run(host))
  return !approved.length
}
