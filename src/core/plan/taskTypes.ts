import type { RouteName } from '../routes'

export const BROADCAST = 1
export const INSPECTION = 2
export const ACCEPTANCE = 3

interface TaskType {
  label: string
  /** What the user must be allowed to do with the site in order to choose such a task. */
  action: string
  /** Where the work is recorded. */
  route?: RouteName
  /** The site's tab that shows it once it is done. */
  tab?: string
}

/** What a node or task of a plan asks for, by its `type`. */
export const TASK_TYPES: Partial<Record<number, TaskType>> = {
  [BROADCAST]: { label: '播报', action: 'broadcast', route: 'work-site-broadcast', tab: 'ProjectMoments' },
  [INSPECTION]: { label: '巡检', action: 'inspection', route: 'work-site-inspection', tab: 'ProjectMoments' },
  [ACCEPTANCE]: { label: '验收', action: 'acceptance', route: 'work-site-acceptance', tab: 'ProjectMoments' },
  4: { label: '复尺', action: 'uploadDrawings', route: 'uploadDrawings', tab: 'DrawingInfo' },
  5: { label: '收款', action: 'paymentInfo', route: 'paymentInfo', tab: 'PaymentRecords' },
  6: { label: '付款', action: 'paymentInfo' },
  7: { label: '下单', action: 'contractQuotation', route: 'material-selection-ordering', tab: 'ProjectMoments' },
}
