import { addWorkingDays, workingDaysTo } from './calendar'
import { BROADCAST } from './taskTypes'
import { FINISHED, type PlanCalendar, type PlanPlace, type ProjectTask } from './types'

/** Moves items and their tasks by working days; what has no date yet stays without one. */
function shifted(items: ProjectTask[], days: number, calendar: PlanCalendar): ProjectTask[] {
  return items.map((item) => ({
    ...item,
    ...(item.planStartDt && { planStartDt: addWorkingDays(item.planStartDt, days, calendar) }),
    ...(item.childrenList && { childrenList: shifted(item.childrenList, days, calendar) }),
  }))
}

/** Moves what is not finished from the old start of a plan to the new one, and tells by how many working days. */
export function movePlanStart(nodes: ProjectTask[], from: number, to: number, calendar: PlanCalendar) {
  const days = workingDaysTo(from, to, calendar)
  const moved = (item: ProjectTask): ProjectTask => {
    const childrenList = item.childrenList && { childrenList: item.childrenList.map(moved) }
    if (item.status === FINISHED || !item.planStartDt) return { ...item, ...childrenList }
    const planStartDt = addWorkingDays(item.planStartDt, days, calendar)
    return { ...item, planStartDt, planFinishDt: undefined, ...childrenList }
  }
  return { nodes: days ? nodes.map(moved) : nodes, days }
}

export const planStartMoved = (days: number) =>
  `已将所有未完成的任务/节点往${days > 0 ? '后' : '前'}推移${Math.abs(days)}天，点击保存后生效，并重新计算延期天数`

/** Changes how long a node takes; with `cascade` all later nodes move along. The tasks of a node alone do the same. */
export function setDuration(
  items: ProjectTask[],
  index: number,
  planDuration: number,
  cascade: boolean,
  calendar: PlanCalendar,
): ProjectTask[] {
  const item = items[index]!
  const following = items.slice(index + 1)
  const days = planDuration - (item.planDuration ?? 0)
  return [
    ...items.slice(0, index),
    { ...item, planDuration },
    ...(cascade ? shifted(following, days, calendar) : following),
  ]
}

/** Changes how long a task takes; with `cascade` its node grows too, and all that comes later moves along. */
export function setTaskDuration(
  nodes: ProjectTask[],
  [index, taskIndex]: [node: number, task: number],
  planDuration: number,
  cascade: boolean,
  calendar: PlanCalendar,
) {
  const { childrenList = [], planDuration: nodeDuration = 0 } = nodes[index]!
  const grown = nodeDuration + planDuration - (childrenList[taskIndex]!.planDuration ?? 0)
  const tasks = setDuration(childrenList, taskIndex, planDuration, cascade, calendar)
  const changed = nodes.map((node, at) => (at === index ? { ...node, childrenList: tasks } : node))
  return cascade ? setDuration(changed, index, grown, true, calendar) : changed
}

/** Takes a node out and moves what follows into its place. */
export function removeNode(nodes: ProjectTask[], index: number, calendar: PlanCalendar) {
  const days = nodes[index]!.planDuration ?? 0
  return [...nodes.slice(0, index), ...shifted(nodes.slice(index + 1), -days, calendar)]
}

export const itemAt = (nodes: ProjectTask[], [node, task]: PlanPlace) =>
  task === undefined ? nodes[node]! : nodes[node]!.childrenList![task]!

/** Changes the list in which an item stands: that of the nodes, or of the tasks of one. */
function changeList(
  nodes: ProjectTask[],
  [node, task]: PlanPlace,
  change: (items: ProjectTask[], at: number) => ProjectTask[],
) {
  if (task === undefined) return change(nodes, node)
  const childrenList = change(nodes[node]!.childrenList ?? [], task)
  return nodes.map((entry, at) => (at === node ? { ...entry, childrenList } : entry))
}

export const changeItem = (nodes: ProjectTask[], place: PlanPlace, fields: Partial<ProjectTask>) =>
  changeList(nodes, place, (items, at) => items.map((item, index) => (index === at ? { ...item, ...fields } : item)))

/** Takes an item out; nothing else moves. */
export const removeItem = (nodes: ProjectTask[], place: PlanPlace) =>
  changeList(nodes, place, (items, at) => items.filter((_, index) => index !== at))

const NUMERALS = '一二三四五六七八九十'
/** The post that answers for a task until another one is chosen. */
const USUAL_POST = 17

/** Adds a task of one day at the end of a node. */
export function addTask(nodes: ProjectTask[], node: number) {
  const { projectId, planStartDt, childrenList: { length } = [] } = nodes[node]!
  const task: ProjectTask = {
    name: `任务${NUMERALS[length] ?? length + 1}`,
    projectId,
    type: BROADCAST,
    postIdList: [USUAL_POST],
    notice: false,
    planStartDt,
    planDuration: 1,
  }
  return changeList(nodes, [node, length], (tasks) => [...tasks, task])
}
