import { askUser } from '@/core/feedback'

/** Asks before a change makes a plan anew; pages that were opened from elsewhere ("projectPlanEnter") change none. */
export const confirmReplanning = async (changed: string, projectPlanEnter?: string) =>
  projectPlanEnter !== 'true' ||
  askUser({ title: '温馨提示', content: `修改${changed}将重新计算施工计划`, confirmText: '确认继续' })
