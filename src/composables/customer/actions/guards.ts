import type { Customer } from '@/api/customer'
import { apiQuotationSchemeList } from '@/api/quotation'
import { apiCustomerMaterialList, selectionOf } from '@/api/selection'
import { showNotice } from '@/core/feedback'
import { ask } from '../../page/serverCalls'
import { noApprovedChangeOrders } from '../../record/actionGuards'
import { askForHouseInfo, houseInfoGuard } from '../../record/houseInfo'
import type { Tap } from '../../record/useRecordActions'
import type { CustomerGuard } from './useCustomerActions'

/** In the file the sheet goes with every tap, in the list only once an action is on its way. */
export const leaveSheetInFile: CustomerGuard = ({ inFile }, _, { closeSheet }) => {
  if (inFile) closeSheet()
  return true
}

export async function checkHouse(customer: Customer, { closeSheet }: Tap) {
  const isKnown = houseInfoGuard(customer)
  if (!isKnown && (await askForHouseInfo(customer.id))) closeSheet()
  return isKnown
}

export const houseKnown: CustomerGuard = ({ customer }, _, tap) => checkHouse(customer, tap)

/** A change that is begun in spite of earlier ones is not bound to the project. */
export const noChangeOrders: CustomerGuard = (target, action, tap) =>
  noApprovedChangeOrders({ ...target, params: { ...target.params, projectId: undefined } }, action, tap)

/** Materials are chosen from the final quotation, once there are approved ones. */
export const quotationSettled: CustomerGuard = async ({ customerId, inFile }) => {
  if (inFile) return true
  const materials = await ask(() => apiCustomerMaterialList(selectionOf(customerId)))
  if (!materials) return false
  if (materials.data?.length) return true
  const reply = await ask(() => apiQuotationSchemeList({ customerId }))
  if (!reply) return false
  const schemes = reply.data ?? []
  const isApproved = schemes.some(({ status }) => status === 'pass' || status === 'auto_pass')
  const isSettled = !isApproved || schemes.some(({ isConfirmVersion }) => isConfirmVersion)
  if (!isSettled) showNotice('您还未确认预算报价终稿，请前往pc端操作确认')
  return isSettled
}
