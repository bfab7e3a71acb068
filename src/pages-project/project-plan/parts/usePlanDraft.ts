import { computed, reactive, ref, shallowRef } from 'vue'
import type { ProjectTemplate } from '@/api/plan'
import { WAITING } from '@/api/project'
import { dayStart } from '@/core/plan/calendar'
import { planPeriod } from '@/core/plan/save'
import type { PlanBasis } from './planBasis'

/** The plan as it stands in the editor. Its items are never changed in place: the same list is the same plan. */
export function usePlanDraft(basis: PlanBasis) {
  const { project, templates, holidays } = basis
  const nodes = shallowRef(basis.nodes)
  const template = shallowRef(templates.find(({ id }) => id === project.constructionTemplateId))
  const start = ref(project.planStartDt)
  const buildsAlways = ref(!!project.constructionHolidays)
  /** A template for sites without days off leaves no choice. */
  const isCalendarFixed = ref(false)
  const autoIndentDur = ref(project.autoIndentDur ?? 0)
  const calendar = computed(() => ({ constructionHolidays: buildsAlways.value, holidays }))
  const period = computed(() => planPeriod(nodes.value, template.value, start.value, calendar.value))

  return reactive({
    project,
    isStarted: project.constructionStatus !== WAITING,
    nodes,
    template,
    start,
    /** On weekends and holidays too. */
    buildsAlways,
    isCalendarFixed,
    autoIndentDur,
    calendar,
    period,
    /** The customer has been promised an earlier end. */
    isLate() {
      const { finish } = period.value
      const { contractDeliverDt } = project
      return !!finish && !!contractDeliverDt && dayStart(finish) > dayStart(contractDeliverDt)
    },
    useTemplate(chosen?: ProjectTemplate) {
      template.value = chosen
      if (!chosen) return
      isCalendarFixed.value = buildsAlways.value = chosen.constructionHolidays === 1
      autoIndentDur.value = chosen.autoIndentDur ?? 0
    },
  })
}

export type PlanDraft = ReturnType<typeof usePlanDraft>
