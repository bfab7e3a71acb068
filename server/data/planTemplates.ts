import type { ProjectTemplate, ProjectTemplateItem } from '../../src/api/plan.ts'
import { checkTemplateFor } from './checkTemplates.ts'
import { stages, totalDays } from './stages.ts'

export const ESTIMATED = 'est_const_period'
/** The work that waits for the goods made to the customer's order. */
export const ORDERED_WORK = '柜体木门安装'
/** Work whose days follow from the size of the home. */
const BY_QUANTITY = ['水电管路敷设', '墙地砖铺贴', '吊顶安装', '墙面找平', '乳胶漆涂刷']

export const projectTemplates: ProjectTemplate[] = [
  { id: '1', name: '整装标准', category: 'standard', categoryDesc: '标准模版' },
  { id: '2', name: '春节不停工', category: 'standard', categoryDesc: '标准模版', constructionHolidays: 1 },
  { id: '3', name: '整装工期预估', category: ESTIMATED, categoryDesc: '工期预估模版' },
].map((template) => ({ type: 0, duration: totalDays, constructionHolidays: 0, autoIndentDur: 0, ...template }))

type StageTask = (typeof stages)[number]['tasks'][number]

/** By its name, so that the work is the same in every template. */
export const workId = (name: string) =>
  `work-${stages.flatMap(({ tasks }) => tasks).findIndex((task) => task.name === name) + 1}`

const common = (task: StageTask) => ({
  name: task.name,
  subCategoryName: task.name,
  subCategoryId: workId(task.name),
  type: task.type,
  postIdList: task.postIdList,
  notice: true,
  duration: task.days,
  ...checkTemplateFor(task.name),
})

/** Each task on its day. */
const onItsDay = (task: StageTask): ProjectTemplateItem => ({ ...common(task), startDtOffset: task.day + 1 })

/** Ceilings wait for the tiles, and with central air conditioning for their acceptance too. */
const AFTER_AIR_CONDITIONING = {
  demandCode: 'SHI_FOU_YOU_ZHONG_YANG_KONG_TIAO',
  beforeSubCategoryList: [
    { demandValue: '1', subCategoryId: workId('泥瓦验收'), beforeTaskType: 'before_end' as const },
    { demandValue: '0', subCategoryId: workId('墙地砖铺贴'), beforeTaskType: 'before_end' as const },
  ],
}

/** Each task after the one before it. */
const afterThePrevious = (task: StageTask, index: number, all: StageTask[]): ProjectTemplateItem => ({
  ...common(task),
  durationType: BY_QUANTITY.includes(task.name) ? 'auto' : 'fixed',
  ...(index
    ? {
        beforeSubCategoryId: workId(all[index - 1]!.name),
        beforeTaskType: 'before_end',
        beforeStartType: 'fixed_days',
        beforeStartDtOffset: 1,
      }
    : { beforeStartDtOffset: 1 }),
  ...(task.name === '吊顶安装' && AFTER_AIR_CONDITIONING),
})

/** The nodes of a template with their tasks. */
export function templateItems(template: ProjectTemplate): ProjectTemplateItem[] {
  const every = stages.flatMap(({ tasks }) => tasks)
  const taskItem = template.category === ESTIMATED ? afterThePrevious : onItsDay
  return stages.map(({ name, nodeType, postIdList, tasks }) => ({
    name,
    nodeType,
    type: 1,
    postIdList,
    notice: false,
    duration: tasks.reduce((days, task) => days + task.days, 0),
    startDtOffset: tasks[0]!.day + 1,
    childrenList: tasks.map((task) => ({ ...taskItem(task, every.indexOf(task), every), nodeType })),
  }))
}
