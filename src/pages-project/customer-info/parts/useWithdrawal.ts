/*
 * Withdraws the running approval of a contract and lets a new one begin. After the user's yes the
 * contract is cancelled, then the process is looked at again and again until it has ended, and
 * only then does a dialog lead on to beginAnew.
 */
import { apiCustomerContractCancel } from '@/api/contract'
import { apiWorkflowProcessInstanceInfoByProcessInstanceId } from '@/api/workflow'
import { useSubmit } from '@/composables/forms/useSubmit'
import { wait } from '@/core/clock'
import { askUser, showModalDialog } from '@/core/feedback'
import { dataOf } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'

const QUESTION =
  '检测到原审批流程仍在进行中。流程引擎限制：一个单据同时只能有一个有效审批流程。如需重新选择审批流程，需先作废旧审批流程，作废后系统将保留当前合同全部信息，供您创建新审批。'
const MOST_LOOKS = 10
const BETWEEN_LOOKS_MS = 1000

/** The server ends the approval some time after it has accepted that. */
async function hasEnded(processInstanceId: string) {
  // Up to ten looks, each followed by a second's wait, make about ten seconds plus the time of the
  // requests. A look that brings no process counts as not ended yet.
  for (let look = 0; look < MOST_LOOKS; look++) {
    const process = await dataOf(apiWorkflowProcessInstanceInfoByProcessInstanceId({ processInstanceId }))
    if (process?.processStatus === '作废') return true
    await wait(BETWEEN_LOOKS_MS)
  }
  return false
}

interface Returned {
  id: string
  processInstanceId?: string
}

/** Ends the approval from which a contract has come back, so that it can be sent through another one. */
export function useWithdrawal(returned: () => Returned, beginAnew: () => void) {
  return useSubmit({
    confirm: () =>
      askUser({ title: '切换审批流程', content: QUESTION, confirmText: '确认作废原流程', cancelText: '取消' }),
    async send(): Promise<ApiResponse> {
      const { id, processInstanceId = '' } = returned()
      const reply = await apiCustomerContractCancel({ id })
      // A refused cancellation is answered at once, without any look. One that was accepted but
      // hasn't taken effect in time becomes a failure without a message of its own, and failText
      // is shown.
      return !reply.status || (await hasEnded(processInstanceId)) ? reply : { status: false }
    },
    sendingText: '作废中...',
    failText: '作废处理中，请稍后刷新确认',
    done: () =>
      showModalDialog({
        title: '原审批已作废',
        content: '原审批流程已成功作废。点击下方按钮创建新审批，并选择新的审批流程。',
        showCancel: false,
        confirmText: '建新审批(自动预填)',
        complete: beginAnew,
      }),
  }).submit
}
