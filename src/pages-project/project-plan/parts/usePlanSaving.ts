import { apiProjectTaskList, apiProjectTaskSaveBatch, type PlanSaveRequest, type ProjectTask } from '@/api/plan'
import { useSubmit } from '@/composables/forms/useSubmit'
import { useUnsaved } from '@/composables/forms/useUnsaved'
import { emitAppEvent } from '@/composables/page/appEvents'
import { isAllowed } from '@/composables/record/dataScope'
import type { DataScope } from '@/api/tenant'
import { askUser, chooseAction, withOverlay } from '@/core/feedback'
import { back, navigation, replace } from '@/core/navigation'
import { dayStart } from '@/core/plan/calendar'
import { isSamePlan, planToSave, removedIds } from '@/core/plan/save'
import { named } from './planBasis'
import type { PlanDraft } from './usePlanDraft'
import { goOn } from './usePlanMaking'

const TOO_LATE = '当前施工模板，计划完工日期晚于施工合同交期，可能产生交付延期赔付风险，请确认是否继续'
export const mayEndLate = (plan: PlanDraft) => !plan.isLate() || goOn(TOO_LATE)

const hasNoDays = ({ planDuration, childrenList = [] }: ProjectTask): boolean =>
  planDuration === 0 || childrenList.some(hasNoDays)

/** Saves the whole plan and leads on to where it is seen; asks before "back" leaves changes behind. */
export function usePlanSaving(
  plan: PlanDraft,
  stored: ProjectTask[],
  tableType: DataScope | '',
  isBound: () => boolean,
) {
  const { id, customerId, customerName, constructionTemplateId } = plan.project
  const hasTeamRight = isAllowed('project', tableType, 'addServiceTeam')
  const isFirst = hasTeamRight && !constructionTemplateId

  function request() {
    const { template, start: planStartDt, autoIndentDur, buildsAlways: constructionHolidays } = plan
    const project = {
      id,
      constructionHolidays,
      constructionTemplateId: template?.id,
      planDuration: plan.period.days,
      planStartDt,
      planFinishDt: plan.period.finish,
      autoIndentDur,
    }
    return planToSave(plan.nodes, removedIds(stored, plan.nodes), project, plan.calendar)
  }

  /** A started site can't be given another template, and what is done there stays where it was. */
  const beginsEarly = () => !plan.isStarted && isBound() && plan.period.start! < dayStart(plan.start!)

  let sent: PlanSaveRequest | undefined

  /** The plan that the user began with, or has sent since: its answer may have got lost. */
  const isKnown = (plan: ProjectTask[]) =>
    (![removedIds(stored, plan), removedIds(plan, stored)].flat().length && isSamePlan(stored, plan)) ||
    (!!sent && isSamePlan(sent.taskList, plan))

  /**
   * Somebody else may have saved the plan meanwhile, or work on it been postponed. Also whoever looks at another page by
   * then is asked: the plan is on its way.
   */
  async function mayReplace(): Promise<boolean> {
    const reply = await withOverlay(() => apiProjectTaskList({ projectId: id })).catch(() => null)
    if (!reply?.status) return false
    const current = (reply.data ?? []).map(named)
    const isReplaced = !isKnown(current)
    if (isReplaced && !(await goOn('施工计划已被更新，继续保存将替换更新后的计划，请确认是否继续'))) return false
    stored = current
    // The question may have stood there for long.
    return !isReplaced || mayReplace()
  }

  const openPlan = () => {
    const isBelow = navigation.stack.at(-2)?.route.name === 'project-plan'
    return isBelow ? back() : replace('project-plan', { id, tableType })
  }

  async function offerDispatch() {
    const dispatches = await askUser({
      title: '操作成功',
      content: '您已成功导入施工计划，是否前往添加服务团队/立即派工',
      confirmText: '立即派工',
      cancelText: '查看计划',
    })
    if (!dispatches) return openPlan()
    return replace('work-site-dispatch-work', {
      from: 'project-detail',
      projectId: id,
      customerId,
      customerName,
      tableType,
    })
  }

  const { busy, submit } = useSubmit({
    checks: () => [
      [plan.template && plan.start, '请先选择所有的模板信息'],
      // An empty plan would take the stored one away.
      [request().taskList.length, '施工计划中没有任务，不能保存'],
      [!beginsEarly(), '当前施工计划模版计算的开工日期早于用户计划开工日期，请选择其他施工模板。'],
    ],
    async confirm() {
      const dropped = '当前施工计划保存时，计划历时0天的节点和任务将被丢弃删除，请确认是否继续'
      return (!plan.nodes.some(hasNoDays) || (await goOn(dropped))) && (await mayEndLate(plan)) && mayReplace()
    },
    send: () => apiProjectTaskSaveBatch((sent = request())),
    sendingText: '正在导入..',
    okToast: isFirst ? undefined : hasTeamRight ? '保存成功' : '导入施工计划成功',
    done() {
      unsaved.settle()
      emitAppEvent('refreshTaskList')
      emitAppEvent('refresh_list')
      return isFirst ? offerDispatch() : hasTeamRight ? back() : openPlan()
    },
  })

  const unsaved = useUnsaved(
    () => plan.nodes,
    async () => {
      if (!plan.nodes.length) return true
      const question = '当前施工计划已修改，是否保存当前编辑内容后再离开 ？'
      const choice = await chooseAction(['保存', '直接退出'], question).catch(() => null)
      if (choice?.value === '保存') void submit()
      return choice?.value === '直接退出'
    },
  )

  return { busy, submit }
}
