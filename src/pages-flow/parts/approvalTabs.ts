import type { ProcessQuery, WorkflowProcessInstance, WorkflowTaskInfo } from '@/api/approval'
import {
  apiWorkflowProcessInstanceCcPage,
  apiWorkflowProcessInstancePageByCriteria,
  apiWorkflowTaskInfoPageByCriteria,
} from '@/api/workflow'
import type { ApiResponse, PageResult } from '@/core/rest'

export type Approval = WorkflowTaskInfo & WorkflowProcessInstance

interface ApprovalTab {
  title: string
  /** Other pages open a tab by it. */
  name: string
  fetch: (query: ProcessQuery) => Promise<ApiResponse<PageResult<Approval>>>
  timeLabel: string
  time: 'createTime' | 'updateTime' | 'ccCreateTime'
  /** Lists whole approvals in place of the user's own tasks. */
  ofProcesses?: true
  /** Opens approvals for a decision. */
  decides?: true
}

const newest = (col: string) => ({ orderDescs: [{ col, desc: true }] })

/** The user's approvals: to decide, decided, copied to the user, started by the user. */
export const TABS: ApprovalTab[] = [
  {
    title: '待审',
    name: '待审核',
    fetch: (query) => apiWorkflowTaskInfoPageByCriteria({ ...query, ...newest('create_time'), auditStatus: '待审核' }),
    timeLabel: '任务流转时间',
    time: 'createTime',
    decides: true,
  },
  {
    title: '已审',
    name: '已审核',
    fetch: (query) => apiWorkflowTaskInfoPageByCriteria({ ...query, ...newest('update_time'), auditStatus: '已审核' }),
    timeLabel: '审核时间',
    time: 'updateTime',
  },
  {
    title: '抄送',
    name: 'CC',
    fetch: (query) => apiWorkflowProcessInstanceCcPage({ ...query, ...newest('create_time'), processInstanceName: '' }),
    timeLabel: '抄送时间',
    time: 'ccCreateTime',
    ofProcesses: true,
  },
  {
    title: '我的发起',
    name: 'initiate',
    fetch: (query) =>
      apiWorkflowProcessInstancePageByCriteria({ ...query, ...newest('create_time'), processInstanceName: '' }),
    timeLabel: '发起时间',
    time: 'createTime',
    ofProcesses: true,
  },
]
