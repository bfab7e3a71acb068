import { apiProjectTaskUpdateStatus, type TodoTask } from '@/api/plan'
import { attempt } from '@/core/attempts'
import { askUser, showToast } from '@/core/feedback'
import { push, type PageParams } from '@/core/navigation'
import { ACCEPTANCE, BROADCAST, INSPECTION, TASK_TYPES } from '@/core/plan/taskTypes'
import { FINISHED } from '@/core/plan/types'

const RE_MEASURE = 4
const ORDER = 7

/** In which the open ones are divided. */
export const TODO_STATES = [
  { name: '', title: '全部' },
  { name: 'toBegin', title: '待开始' },
  { name: 'inProgress', title: '进行中' },
  { name: 'delayed', title: '已延期' },
] as const

/** Fields that a form needs beside those of every to-do. */
const FORM_PARAMS: Partial<Record<number, (task: TodoTask) => PageParams>> = {
  [BROADCAST]: ({ content }) => ({ taskName: content }),
  [INSPECTION]: ({ content }) => ({ taskName: content }),
  [ACCEPTANCE]: ({ content, checkTemplateId }) => ({ taskName: content, checkTemplateId }),
  [RE_MEASURE]: () => ({ contentType: 'fuchi' }),
}

export const todoRoute = ({ type }: TodoTask) => TASK_TYPES[type]?.route

/** Opens the page on which the work of a to-do is recorded. */
export function openTodo(task: TodoTask) {
  const { id, type, projectId, customerId, customerName } = task
  const route = todoRoute(task)
  if (!route) return
  if (type === ORDER) return push(route, { customerId })
  const site = { projectId, customerId, customerName }
  return push(route, { title: '任务办理', from: 'todo-list', taskId: id, ...site, ...FORM_PARAMS[type]?.(task) })
}

/** Opens the site where it shows what has been done. */
export const openFinishedTodo = ({ type, typeDesc, projectId: id }: TodoTask) =>
  push('project-detail', { id, typeDesc, currentTab: TASK_TYPES[type]?.tab })

/** Answers whether the server took the to-do as done; a refusal is told to the user. */
export async function finishTodo(id: string) {
  const reply = await attempt(() => apiProjectTaskUpdateStatus([{ id, status: FINISHED }])).catch(() => null)
  if (reply && !reply.status) showToast(reply.message || '操作失败')
  return !!reply?.status
}

/** The same once the user has confirmed it. */
export async function confirmTodo({ id, content = '' }: TodoTask) {
  const agreed = await askUser({
    title: '温馨提醒',
    content: `请确认${content}任务已完成，确认完成后将完工${content}任务，该操作不可恢复`,
    cancelColor: '#999',
    confirmText: '确认完成',
    confirmColor: '#f94218',
  })
  if (!agreed || !(await finishTodo(id))) return false
  showToast('操作成功')
  return true
}
