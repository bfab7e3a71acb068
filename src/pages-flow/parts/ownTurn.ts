import type { WorkflowTaskInfo } from '@/api/approval'
import { useUserStore } from '@/stores/userState'

/** Whether a task waits for the user. Who can't be told apart from its approver may try: the server decides. */
export function isOwnTurn({ auditStatus, currentUserId }: Partial<WorkflowTaskInfo>) {
  const ownId = useUserStore().userInfo?.id
  return auditStatus === '待审核' && (!currentUserId || !ownId || currentUserId === ownId)
}
