import type { ProcessStartInfo } from '@/api/approval'
import type { SaleBill } from '@/composables/documents/saleBill'
import { decidePlacement, startWithAll, tellOfApproval } from '@/composables/materials/placement'
import { showToast } from '@/core/feedback'
import { back } from '@/core/navigation'
import type { ApiResponse } from '@/core/rest'

/** The user has been told why. */
const NOT_PLACED = { status: false } as const

/** Places an order through the approval that applies, if any, and answers what has started it. */
export async function placeSaleBill(
  { customerId = '', lines }: SaleBill,
  isBeyond: boolean,
  place: (processStartInfo: ProcessStartInfo | null) => Promise<ApiResponse<unknown>>,
): Promise<ApiResponse<ProcessStartInfo | null>> {
  const placement = await decidePlacement({ kind: 'sale', customerId, isBeyond, lines })
  const start = placement ? await startWithAll(placement) : false
  if (start === false) return NOT_PLACED
  const processStartInfo = start && { ...start, auditTypeEnum: placement!.auditType }
  const reply = await place(processStartInfo)
  return reply.status ? { ...reply, data: processStartInfo } : reply
}

/** Tells who decides about the order that was placed, if anybody does, and leaves. */
export async function leavePlaced(processStartInfo?: ProcessStartInfo | null) {
  if (processStartInfo) await tellOfApproval('下单成功，', processStartInfo)
  else showToast('下单成功')
  await back()
}
