import { computed, reactive } from 'vue'
import { apiWorkflowTaskInfoDashboard, apiWorkflowTaskInfoPageByCriteria } from '@/api/workflow'
import { useFresh } from '@/composables/page/useFresh'
import { editable, useLoad } from '@/composables/page/useLoad'

/** The latest approvals that wait for the user, and how many there are besides copies of others. */
export function useApprovals() {
  // Phone numbers are revealed in their places.
  const pending = useLoad(() =>
    editable(
      apiWorkflowTaskInfoPageByCriteria({
        auditStatus: '待审核',
        orderDescs: [{ col: 'create_time', desc: true }],
        pageNo: 1,
        pageSize: 10,
      }),
    ),
  )
  const counts = useLoad(apiWorkflowTaskInfoDashboard)
  useFresh(pending)
  useFresh(counts)

  return reactive({
    pending,
    total: computed(() => pending.data?.total ?? counts.data?.todoCount ?? 0),
    copies: computed(() => counts.data?.ccCount ?? 0),
  })
}
