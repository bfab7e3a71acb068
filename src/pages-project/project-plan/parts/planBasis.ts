import {
  apiProjectTaskList,
  apiProjectTemplateList,
  apiSysHolidaysCurrentConfig,
  type ProjectTask,
  type ProjectTemplate,
} from '@/api/plan'
import { apiProjectInfoInfo, type ProjectInfo } from '@/api/project'
import { dayStart } from '@/core/plan/calendar'
import { dataOf } from '@/core/reply'

/** What a site's plan is made from, and the plan as it is stored. */
export interface PlanBasis {
  project: ProjectInfo
  nodes: ProjectTask[]
  templates: ProjectTemplate[]
  holidays: number[]
}

const OF_THE_MALL = 0

/** Names may be missing. */
export const named = ({ name = '', childrenList = [], ...item }: ProjectTask): ProjectTask => ({
  ...item,
  name,
  childrenList: childrenList.map(named),
})

/** Null when there is no such site. Rejects while the plan is unknown: a new one would be saved beside it. */
export async function loadBasis(id: string): Promise<PlanBasis | null> {
  const [project, plan, offered, holidays = []] = await Promise.all([
    apiProjectInfoInfo(id),
    apiProjectTaskList({ projectId: id }),
    apiProjectTemplateList({ enabled: true }),
    dataOf(apiSysHolidaysCurrentConfig()),
  ])
  if (!project.status || !project.data) return null
  if (!plan.status || !offered.status) throw new Error('The plan could not be loaded')
  const { data: templates = [] } = offered
  const own = templates.filter(({ type }) => type === OF_THE_MALL)
  return {
    project: { ...project.data, id },
    nodes: (plan.data ?? []).map(named),
    templates: own.length ? own : templates,
    holidays: holidays.map(dayStart),
  }
}
