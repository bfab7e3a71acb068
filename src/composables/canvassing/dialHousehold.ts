import { apiReCustomerCallCount, type Household } from '@/api/canvassing'
import { dayjs } from '@/core/date'
import { callPhone } from '@/core/device'
import { isMasked, noteCall, revealPhone } from '../record/revealPhone'

const DAYS_TO_NEXT = 3

/** Calls an owner from the phone. The call is counted, and noted among the follow-ups of those who are customers. */
export async function dialHousehold(household: Household) {
  const { id, tel, ccustomerId } = household
  const plain = isMasked(tel) ? await revealPhone({ realestateCustomerId: id }) : tel
  if (!plain) return
  await callPhone(plain)
  if (ccustomerId) {
    const nextFollowupDt = dayjs().add(DAYS_TO_NEXT, 'day').valueOf()
    await noteCall({ customerId: ccustomerId, nextFollowupDt, record: '扫楼拨打电话' })
  }
  await apiReCustomerCallCount({ reCustomerId: id }).catch(() => {})
  household.callCount = (household.callCount ?? 0) + 1
}
