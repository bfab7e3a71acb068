/*
 * Lets the initiator of a returned document change it and send it round again. `reEdit` opens the
 * form in place, points to the PC or pushes the page that the document's type names. `submitAgain`
 * saves the form in place and only then agrees to the task. Both read the shared `detail`, whose
 * `isPending` also decides whether editing stays open.
 */
import { computed, ref, type ShallowRef } from 'vue'
import { apiWorkflowAgree } from '@/api/workflow'
import { emitAppEvent } from '@/composables/page/appEvents'
import { useSubmit } from '@/composables/forms/useSubmit'
import { showModalDialog } from '@/core/feedback'
import { back, push } from '@/core/navigation'
import type AuditForm from './AuditForm.vue'
import type { ApprovalDetail } from './useApprovalDetail'

const LEAVING_MS = 1500

/** What its initiator does with a returned document: edit it where it belongs, and submit it again. */
export function useReEdit(detail: ApprovalDetail, form: Readonly<ShallowRef<InstanceType<typeof AuditForm> | null>>) {
  const wantsToEdit = ref(false)
  // Turns false by itself once a reload shows that the task no longer waits for the user.
  const isEditing = computed(() => wantsToEdit.value && detail.isPending)

  function reEdit() {
    const { task, type, form: shown, siteId } = detail
    if (!task || !type) return
    const { taskId = '', processInstanceId, businessKey: id, customerId = '' } = task
    if (type.reEdit === 'inPlace' && shown) return void (wantsToEdit.value = true)
    // Also reached by `inPlace` when there is no form to show for the document.
    if (typeof type.reEdit === 'string') {
      const content = `请到PC端重新编辑${task.auditType}`
      return showModalDialog({ title: '温馨提示', content, showCancel: false })
    }
    const { page, params } = type.reEdit
    // Uses `||`, since `siteId` is an empty string, not undefined, while no site is known.
    const projectId = task.projectId || siteId || String(form.value?.getInfo()?.projectId ?? '')
    return push(page, {
      ...params({ id, projectId, customerId }),
      processInstanceId,
      taskId,
      customerId,
      noProcessDef: 'yes',
    })
  }

  const { submit } = useSubmit({
    async send() {
      // Needs a mounted form. A failed save ends here, so the task is never agreed to with unsaved
      // changes.
      const saved = await form.value!.updateDetail()
      if (!saved.status) return saved
      const { taskId = '', processInstanceId } = detail.task!
      const agreed = await apiWorkflowAgree({ taskId, processInstanceId, comments: '同意', formDataJson: null })
      if (agreed.status) {
        emitAppEvent('appLaunch')
        emitAppEvent('refresh_audit_flow_list')
      } else {
        // The approval may have moved on without this page.
        void detail.load()
      }
      return agreed
    },
    failText: '操作失败',
    okToast: '操作成功',
    okMs: LEAVING_MS,
    done() {
      wantsToEdit.value = false
      return back()
    },
  })

  return { isEditing, reEdit, submitAgain: submit }
}
