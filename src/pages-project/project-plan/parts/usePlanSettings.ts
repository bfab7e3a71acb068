/*
 * Turns a plan draft into the form fields of its settings. Fields with a key are read and written
 * through `values`, whose setters write to the draft or, once the site has started, hand a new
 * start date to `changes`. Fields with a pick run a function, and two of those open a chooser by
 * raising a flag that is returned beside the fields. Before the site has started, a change passes
 * only after clear() has emptied the nodes.
 */
import { computed, reactive, ref } from 'vue'
import { trueOrFalse } from '@/api/options'
import type { DocFields } from '@/composables/forms/docFields'
import { formatDate } from '@/core/date'
import { askUser, showAlert } from '@/core/feedback'
import type { PlanChanges } from './usePlanChanges'
import type { PlanDraft } from './usePlanDraft'
import type { PlanMaking } from './usePlanMaking'

/** What a plan is made with, as fields. A change counts once the user has given the old plan up. */
export function usePlanSettings(plan: PlanDraft, making: PlanMaking, changes: PlanChanges, mayMoveStart: boolean) {
  const isChoosingTemplate = ref(false)
  const isChoosingStart = ref(false)
  // Set once the notice on moving the start has been read, so later taps open the chooser at once.
  let isWarned = false

  /** Answers false when the user would rather keep the plan. That of a started site stays, whatever is changed. */
  async function clear() {
    // The promise resolves when the alert has been read, so the caller goes on only then. The
    // nodes stay, yet true lets the change itself through.
    if (plan.isStarted) {
      await new Promise<void>((read) => showAlert('项目已开工，不能清空项目计划', read))
      return true
    }
    const content = '当前计划已存在项目，是否清空？'
    // A plan without nodes has nothing to lose and is emptied without a question.
    if (plan.nodes.length && !(await askUser({ title: '温馨提示', content, confirmText: '清空' }))) return false
    plan.nodes = []
    return true
  }

  async function chooseTemplate() {
    if (!(await clear())) return
    plan.useTemplate(undefined)
    isChoosingTemplate.value = true
  }

  function moveStart() {
    const choose = () => (isWarned = isChoosingStart.value = true)
    if (isWarned) choose()
    else showAlert('修改计划开工日期，将重置未完成任务的计划开始日期和计划结束日期。', choose)
  }

  const values = reactive({
    buildsAlways: computed({
      get: () => plan.buildsAlways,
      // Vue doesn't wait for an async setter: the getter gives the old value until the user
      // agrees, and after a no nothing has been written.
      set: async (chosen) => (await clear()) && (plan.buildsAlways = chosen),
    }),
    start: computed({
      get: () => plan.start,
      set: async (chosen) => {
        if (plan.isStarted) changes.moveStart(chosen!)
        else if (await clear()) plan.start = chosen
      },
    }),
  })

  const fields = computed((): DocFields<typeof values> => {
    const { template, isStarted, isCalendarFixed, start, period, project } = plan
    // A started site that has no template yet may still pick one.
    const isFixed = isStarted && !!template
    const link = { is: 'pick', text: '', placeholder: ' ' } as const
    const isBound = making.isBound()
    return [
      { is: 'pick', label: '施工模板', text: template?.name, disabled: isFixed, pick: chooseTemplate },
      {
        is: 'radio',
        label: '周末及节假日是否施工',
        key: 'buildsAlways',
        disabled: isCalendarFixed,
        options: trueOrFalse,
      },
      isStarted
        ? { is: 'pick', label: '计划开工日期', text: formatDate(start), disabled: !mayMoveStart, pick: moveStart }
        : { is: 'date', label: '计划开工日期', key: 'start' },
      !!period.days && { is: 'number', label: '施工总工期', value: period.days, unit: '天' },
      { is: 'line', label: '计划完工日期', value: formatDate(period.finish) },
      { is: 'line', label: '施工合同交期', value: formatDate(project.contractDeliverDt) },
      isBound && { ...link, label: '客户需求', pick: making.editDemands },
      isBound && { ...link, label: '施工个性化', pick: making.editQuantities },
    ]
  })

  return reactive({
    values,
    fields,
    isChoosingTemplate,
    isChoosingStart,
  })
}
