import { apiCostSchemeGetByCustomerId, apiCustomerContractList } from '@/api/contract'
import { showNotice, showToast } from '@/core/feedback'
import { isAgreedChange } from '../contract/contractKinds'
import { ask } from '../page/serverCalls'
import { showDenied } from './denied'
import type { Action, ActionTarget, Tap } from './useRecordActions'

/** A customer, or the site of one. */
export interface CustomerTarget extends ActionTarget {
  readonly customerId: string
  readonly customerName: string
}

export const notSwitchedOff = async (_target: unknown, _action: unknown, tap: Tap) => !(await tap.isSwitchedOff())

export async function permitted(_target: unknown, _action: unknown, { isPermitted }: Tap) {
  if (!isPermitted) await showDenied()
  return isPermitted
}

export function leaveSheet(_target: unknown, _action: unknown, { closeSheet }: Tap) {
  closeSheet()
  return true
}

/** Somebody has laid down what the customer's project may cost. */
export async function hasCostScheme({ customerId }: Pick<CustomerTarget, 'customerId'>) {
  const scheme = await ask(() => apiCostSchemeGetByCustomerId({ customerId }))
  if (scheme && !scheme.data) showToast('该客户还未进行成控，暂无成控数据')
  return !!scheme?.data
}

/** The costs are controlled by that scheme, so there are figures to show. */
export async function hasCostControl({ customerId }: CustomerTarget, { name }: { name: string }) {
  const scheme = await ask(() => apiCostSchemeGetByCustomerId({ customerId }))
  const isControlled = !!scheme?.data?.controlMethod
  if (scheme && !isControlled) showNotice(`该客户还未进行新成控，暂无${name}数据。`)
  return isControlled
}

/** The last test of an action that begins a change order: earlier ones are pointed out first. */
export async function noApprovedChangeOrders<Target extends CustomerTarget>(
  target: Target,
  action: Action<Target>,
  tap: Tap,
) {
  const { customerId, customerName } = target
  const reply = await ask(() => apiCustomerContractList({ customerId }))
  if (!reply) return false
  const approved = (reply.data ?? []).filter(isAgreedChange)
  if (approved.length) tap.warnOfChangeOrders(approved, customerName, () => action.run(target, tap))
  return !approved.length
}
