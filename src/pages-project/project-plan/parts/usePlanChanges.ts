/*
 * Changes single items of the plan, asking the user first where dates of other items may be
 * affected. Each change puts a new list into plan.nodes instead of altering items in place, and
 * moving the start relies on this to notice edits. Dismissing a question leaves the plan as it is.
 */
import type { ProjectTask } from '@/api/plan'
import { askText, askUser, chooseAction, showAlert, showToast } from '@/core/feedback'
import { numberIn } from '@/core/format'
import { dayStart } from '@/core/plan/calendar'
import {
  addTask,
  changeItem,
  itemAt,
  movePlanStart,
  planStartMoved,
  removeItem,
  removeNode,
  setDuration,
  setTaskDuration,
} from '@/core/plan/edit'
import type { PlanPlace } from '@/core/plan/types'
import type { PlanDraft } from './usePlanDraft'

const MOST_DAYS = 999

/** What the user can change in a plan item by item, with the questions whether the rest moves along. */
export function usePlanChanges(plan: PlanDraft) {
  // The start and list that moves are counted from, and the list that the last move produced.
  let shift: { from: number; nodes: ProjectTask[]; moved: ProjectTask[] } | undefined

  async function changeDays([node, task]: PlanPlace) {
    const { name, planDuration = 0 } = itemAt(plan.nodes, [node, task])
    const kind = task === undefined ? '节点' : '任务'
    const typed = await askText({
      title: `编辑${kind}施工天数`,
      placeholderText: '输入新施工天数',
      inputMode: 'numeric',
    })
    // Null means that the dialog was dismissed.
    if (typed === null) return
    // A sign that is let through here fails the digits-only test below, so -3 is turned down
    // rather than read as 3.
    const number = numberIn(typed, { whole: true, signed: true })
    if (typed && !/^\d+$/.test(number)) return showToast('施工天数必须为数字')
    const days = Number(number)
    if (days > MOST_DAYS) return showToast(`施工天数不能超过${MOST_DAYS}天`)
    if (days === planDuration) return

    // From 2 to 5 days reads 延长3天后, from 5 to 2 reads 缩短3天后.
    const change = `${days > planDuration ? '延长' : '缩短'}${Math.abs(days - planDuration)}天后`
    const others = task === undefined ? '其他后续节点任务' : '当前任务所属节点及后续节点任务'
    const question = `调整${kind}[${name}]的计划历时${change}，${others}的工期是否跟着变动？`
    const answer = await chooseAction(['是', '否'], question).catch(() => null)
    if (!answer) return
    // Answering 否 still changes the duration, only without moving the others.
    const cascade = answer.value === '是'
    plan.nodes =
      task === undefined
        ? setDuration(plan.nodes, node, days, cascade, plan.calendar)
        : setTaskDuration(plan.nodes, [node, task], days, cascade, plan.calendar)
  }

  async function remove([node, task]: PlanPlace) {
    const { name } = itemAt(plan.nodes, [node, task])
    if (task !== undefined) {
      if (!(await askUser({ title: '警告', content: `确定删除任务[${name}]吗？` }))) return
      plan.nodes = removeItem(plan.nodes, [node, task])
      return
    }
    const question = `删除节点${name}后，其他节点任务的工期是否自动往前排？`
    const answer = await chooseAction(['仅删除节点', '确定'], question).catch(() => null)
    if (answer?.value === '仅删除节点') plan.nodes = removeItem(plan.nodes, [node])
    else if (answer) plan.nodes = removeNode(plan.nodes, node, plan.calendar)
  }

  /** Each new start counts from the first one, so that going back to it changes nothing; unless the plan was edited since. */
  function moveStart(to: number) {
    // Compared by identity. Moving from the 1st to the 5th and then to the 3rd computes the 3rd
    // from the list of the 1st, but after an edit the current list becomes the new base.
    if (shift?.moved !== plan.nodes) shift = { from: dayStart(plan.start ?? to), nodes: plan.nodes, moved: plan.nodes }
    const { nodes, days } = movePlanStart(shift!.nodes, shift!.from, to, plan.calendar)
    // Both must hold the same list, or the next move would take this one for an edit.
    shift!.moved = plan.nodes = nodes
    plan.start = to
    if (days) showAlert(planStartMoved(days))
  }

  return {
    changeDays,
    remove,
    moveStart,
    change: (place: PlanPlace, fields: Partial<ProjectTask>) => (plan.nodes = changeItem(plan.nodes, place, fields)),
    add: (node: number) => (plan.nodes = addTask(plan.nodes, node)),
  }
}

export type PlanChanges = ReturnType<typeof usePlanChanges>
