import { reactive, ref } from 'vue'
import type { WorkflowTaskInfo } from '@/api/approval'
import { apiWorkflowTaskInfoDashboard, apiWorkflowTaskInfoPageByCriteria } from '@/api/workflow'
import { dataOf } from '@/core/reply'

/** The latest approvals that wait for the user, and how many there are besides copies of others. */
export function useApprovals() {
  const total = ref(0)
  const copies = ref(0)
  const records = ref<WorkflowTaskInfo[]>()
  const failed = ref(false)

  async function loadPending() {
    const reply = await apiWorkflowTaskInfoPageByCriteria({
      auditStatus: '待审核',
      orderDescs: [{ col: 'create_time', desc: true }],
      pageNo: 1,
      pageSize: 10,
    }).catch(() => null)
    failed.value = !reply?.status
    if (!reply?.status) return
    records.value = reply.data?.records ?? []
    total.value = reply.data?.total ?? 0
  }

  async function loadCounts() {
    const counts = await dataOf(apiWorkflowTaskInfoDashboard())
    if (!counts) return
    total.value = counts.todoCount ?? 0
    copies.value = counts.ccCount ?? 0
  }

  return reactive({ total, copies, records, failed, loadPending, loadCounts })
}
