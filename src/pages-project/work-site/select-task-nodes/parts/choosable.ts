import { ACCEPTANCE, BROADCAST, INSPECTION, TASK_TYPES } from '@/core/plan/taskTypes'
import { FINISHED, type ProjectTask } from '@/core/plan/types'

const ANY_TYPE = -1

/** What the nodes and tasks are chosen for, as the page's parameters tell. Flags are set by any text. */
export interface Purpose {
  /** The type that a form works on; -1 for all types. */
  workType?: string
  finished?: string
  finishedCancel?: string
  completeSelect?: string
}

/** Whether a node or task may be chosen by somebody with these rights to the site. */
export function isChoosable({ type, status }: ProjectTask, purpose: Purpose, isAllowed: (action: string) => boolean) {
  const action = type && TASK_TYPES[type]?.action
  if (type && !(action && isAllowed(action))) return false
  const workType = Number(purpose.workType ?? 0)
  if (workType === INSPECTION) return type === BROADCAST || type === INSPECTION
  if (workType === ANY_TYPE) return true
  // Acceptances are finished by their own form.
  if (purpose.finished && type === ACCEPTANCE) return false
  if (purpose.finishedCancel && status !== FINISHED) return false
  if (purpose.completeSelect) return true
  return status !== FINISHED && (workType <= 0 || workType === type)
}
