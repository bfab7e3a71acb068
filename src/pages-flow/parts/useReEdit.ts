import { ref } from 'vue'
import { apiWorkflowAgree } from '@/api/workflow'
import { emitAppEvent } from '@/composables/appEvents'
import { usePage } from '@/composables/usePage'
import { useSubmit } from '@/composables/useSubmit'
import { showModalDialog, showToast } from '@/core/feedback'
import { back, currentPage, push } from '@/core/navigation'
import type { ApiResponse } from '@/core/rest'
import type { ApprovalDetail } from './useApprovalDetail'

const LEAVING_MS = 1500

/** What its initiator does with a returned document: edit it where it belongs, and submit it again. */
export function useReEdit(detail: ApprovalDetail, save: () => Promise<ApiResponse>) {
  const page = usePage()
  const isEditing = ref(false)

  function reEdit() {
    const { task, type, customer, siteId } = detail
    if (!task || !type) return
    const { taskId = '', processInstanceId, businessKey: id, customerId = '', projectId = siteId } = task
    if (type.reEdit === 'desktop') {
      const content = `请到PC端重新编辑${task.auditType}`
      return showModalDialog({ title: '温馨提示', content, showCancel: false })
    }
    if (type.reEdit === 'inPlace') {
      if (!type.form) return showToast('该单据暂不支持在手机上编辑')
      isEditing.value = true
      return
    }
    const { page, params } = type.reEdit
    const document = { id, projectId, customerId, shopId: customer?.shopId ?? '' }
    return push(page, { ...params(document), processInstanceId, taskId, customerId, noProcessDef: 'yes' })
  }

  const { submit } = useSubmit({
    async send() {
      const saved = await save()
      const { taskId = '', processInstanceId } = detail.task!
      return saved.status
        ? apiWorkflowAgree({ taskId, processInstanceId, comments: '同意', formDataJson: null })
        : saved
    },
    failText: '操作失败',
    okToast: '操作成功',
    okMs: LEAVING_MS,
    done() {
      isEditing.value = false
      emitAppEvent('appLaunch')
      emitAppEvent('refresh_audit_flow_list')
      return currentPage() === page ? back() : undefined
    },
  })

  return { isEditing, reEdit, submitAgain: submit }
}
