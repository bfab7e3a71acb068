import type { ProcessStartInfo } from '@/api/approval'
import { apiPickingOrderCheckexcess, apiPickingOrderProcessstart } from '@/api/pickingOrder'
import { askUser, showToast } from '@/core/feedback'
import { back, currentPage, replace } from '@/core/navigation'
import type { ApiResponse } from '@/core/rest'
import { useSubmit } from '../forms/useSubmit'
import { usePage } from '../page/usePage'
import { waitHere } from '../page/waitHere'
import { announceChange } from './changes'
import { EXCESS_UNKNOWN } from './costLimit'
import { decidePlacement, startWithAll, tellOfApproval, type Placement } from './placement'

/** An order of auxiliary materials that has been saved. */
interface SavedPicking {
  id: string
  projectId: string
  customerId: string
  lines: { purchaseMethods?: string }[]
}

interface Decision extends Placement {
  /** It costs more than was meant for the site. */
  isBeyond: boolean
}

/** Null when it could not be learnt how the order starts, which the user then knows. */
async function decide({ id, customerId, lines }: SavedPicking, chooses: boolean): Promise<Decision | null> {
  const excess = await apiPickingOrderCheckexcess({ id }).catch(() => null)
  if (!excess?.status) {
    showToast(EXCESS_UNKNOWN)
    return null
  }
  const isBeyond = excess.data === true
  const lookup = chooses ? 'choose' : 'single'
  const placement = await decidePlacement({ kind: 'picking', customerId, isBeyond, lines, lookup })
  return placement && { ...placement, isBeyond }
}

/** Where nobody else decides, the user is asked once more. */
function questionFor({ auditType, config, isAutomatic, isBeyond }: Decision) {
  if (auditType === 'PROJECT_MATERIAL_EXCESS') {
    return { content: '下料金额已超额，是否提交超额下料申请？', confirmText: '是，提交申请' }
  }
  if (config || isAutomatic) return null
  return isBeyond ? { content: '下料金额已超额，是否确定超额下料？' } : { content: '是否确认下料', confirmText: '确认' }
}

/**
 * Saves an order, takes it to its approvers, or to the store and the suppliers, and leaves its page. `askApprovers` lets
 * the user choose the process and who decides next; nothing is sent without an answer.
 */
export function usePlacing(askApprovers?: (decision: Decision) => Promise<ProcessStartInfo | null>) {
  const page = usePage()
  let order: SavedPicking
  let processStartInfo: ProcessStartInfo | null = null
  let isPlaced: boolean
  let bill: object | undefined

  const { submit, isUnanswered } = useSubmit({
    content: () => bill,
    async confirm() {
      const decision = await waitHere(() => decide(order, !!askApprovers))
      if (!decision) return false
      const question = questionFor(decision)
      if (question && !(await askUser({ title: '温馨提示', ...question }))) return false
      processStartInfo = (decision.config && (await (askApprovers ?? startWithAll)(decision))) || null
      return !decision.config || !!processStartInfo
    },
    send: () => apiPickingOrderProcessstart({ id: order.id, processStartInfo }),
    async done() {
      isPlaced = true
      announceChange('picking')
      if (processStartInfo) await tellOfApproval('领料单创建成功，', processStartInfo)
      const question = { title: '温馨提示', content: '下料成功，是否查看料单详情？', confirmText: '是，点击查看' }
      const wantsToSee = !processStartInfo && (await askUser(question))
      if (currentPage() !== page) return
      const { id, projectId } = order
      await (wantsToSee ? replace('work-site-material-bill', { type: 'view', id, projectId }) : back())
    },
  })

  /** Whether the order was sent to be placed as it stands, without an answer. */
  function mayBePlaced(edited: object) {
    bill = edited
    return isUnanswered()
  }

  /** One that may have been placed can't be changed: as it is, it is only sent again. */
  const save = async <T>(edited: object, send: () => Promise<ApiResponse<T>>): Promise<ApiResponse<T>> =>
    mayBePlaced(edited) ? { status: true } : send()

  /** Answers whether the saved order has been placed. */
  async function place(saved: SavedPicking) {
    order = saved
    isPlaced = false
    await submit()
    return isPlaced
  }

  return { mayBePlaced, save, place }
}
