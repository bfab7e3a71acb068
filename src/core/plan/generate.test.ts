/*
 * Runs the making of a plan from a template against sources that answer from memory. `schedule`
 * supplies answers that lead to a complete plan; a test replaces just the ones it is about and
 * gets back the plan together with the texts told to the user. The expected dates follow from
 * offsets in working days, where day 1 is Monday the 2nd of March and day 6 the Monday after. The
 * last test takes the simpler way, which reads the days straight from the template.
 */
import { expect, it } from 'vitest'
import { formatDate } from '../date'
import { dayStart } from './calendar'
import { planFromTemplate, scheduleTemplate, type PlanSources } from './generate'
import { planPeriod } from './save'
import type { ProjectTask, ProjectTemplateItem } from './types'

// A Monday.
const base = dayStart('2026-03-02')
const order = {
  template: { id: 't', name: '整装', type: 0, duration: 60 },
  base,
  projectId: 'p',
  customerId: 'c',
  requirementType: 'overall',
  calendar: { constructionHolidays: false, holidays: [] },
}

/**
 * Starts a task the given number of days after the last day of its predecessor; 1 means the next
 * working day.
 */
const after = (subCategoryId: string, days: number): Partial<ProjectTemplateItem> => ({
  beforeSubCategoryId: subCategoryId,
  beforeTaskType: 'before_end',
  beforeStartType: 'fixed_days',
  beforeStartDtOffset: days,
})
/**
 * The 99 days of the first task must not show up in a plan: its duration is `auto`, so the answer
 * of the source replaces them.
 */
const template: ProjectTemplateItem[] = [
  {
    name: '水电',
    childrenList: [
      { subCategoryName: '布管', subCategoryId: 'pipes', durationType: 'auto', duration: 99 },
      {
        subCategoryName: '打压',
        subCategoryId: 'test',
        duration: 1,
        type: 3,
        checkTemplateId: '1',
        ...after('pipes', 1),
      },
    ],
  },
  {
    name: '木作',
    childrenList: [{ subCategoryName: '柜体', subCategoryId: 'cupboards', duration: 2, ...after('test', 1) }],
  },
  { name: '收尾', childrenList: [{ subCategoryName: '留空', subCategoryId: 'none', duration: 0 }] },
]

async function schedule(changes: Partial<PlanSources> = {}, items = template) {
  const told: string[] = []
  // The duration is 3 just for the expected customer, work and requirement type. Arguments in
  // another order give NaN and spoil the dates.
  const plan = await scheduleTemplate(order, {
    templateItems: async () => items,
    productionOrder: async () => undefined,
    demand: async () => undefined,
    duration: async (...asked) => (asked.join() === 'c,pipes,overall' ? 3 : NaN),
    tell: (text) => told.push(text),
    ...changes,
  })
  return { plan, told }
}
const dates = (items: ProjectTask[]) =>
  items.map(({ name, planStartDt, planDuration }) => `${name} ${formatDate(planStartDt, 'MM-dd')} ${planDuration}`)

it('dates a plan by what comes before what and by the quantities of the order', async () => {
  const { plan, told } = await schedule()
  // The pipes take days 1 to 3, the test day 4 and the cupboards start on day 5, Friday the 6th.
  // The first node spans its tasks, 4 days. The last has no task that takes time, so it falls back
  // to day 1.
  expect(dates(plan!)).toEqual(['水电 03-02 4', '木作 03-06 2', '收尾 03-02 0'])
  expect(dates(plan![0]!.childrenList!)).toEqual(['布管 03-02 3', '打压 03-05 1'])
  expect(plan![0]!.childrenList![1]).toMatchObject({ type: 3, checkTemplateId: '1', sortNum: 20 })
  expect(planPeriod(plan!, order.template, base, order.calendar).days).toBe(6)
  expect(told).toEqual(['正在计算每个任务的工期，请稍等..'])
})

it('lets ordered work wait for the delivery, and says when that lies before the plan', async () => {
  const goods = (productOrderDate: string) => async () => ({ subCategoryIdList: ['cupboards'], productOrderDate })
  // Delivery on day 1 puts the cupboards on day 1 + 8 = 9, the 12th. Their predecessor no longer
  // counts.
  const { plan } = await schedule({ productionOrder: goods('2026-03-02') })
  expect(dates(plan!)[1]).toBe('木作 03-12 2')
  // The 10th of February is day -13: 20 days back, less 6 days off, plus 1. Adding 8 gives day -5,
  // the 20th. The user is warned, but the plan is still made.
  const early = await schedule({ productionOrder: goods('2026-02-10') })
  expect(dates(early.plan!)[1]).toBe('木作 02-20 2')
  expect(early.told.at(-1)).toBe('当前施工计划模版计算的开工日期早于用户计划开工日期，请选择其他施工模板。')
})

it.each<[string, Partial<PlanSources>, string]>([
  [
    'the order has no date',
    { productionOrder: async () => ({ subCategoryIdList: ['cupboards'] }) },
    '当前客户没有kova订单的交期信息，无法使用整装施工计划模板，请选择其他施工模板。',
  ],
  ['a duration can not be worked out', { duration: () => Promise.reject() }, '任务《布管》的工期计算失败，请稍后重试'],
])('makes no plan when %s', async (_name, sources, text) => {
  // The last text is the one to check, because a failing duration comes after the notice that the
  // calculation has begun.
  const { plan, told } = await schedule(sources)
  expect([plan, told.at(-1)]).toEqual([null, text])
})

it("lets the customer's demands choose the predecessor", async () => {
  const choosing = (demandCode: string): ProjectTemplateItem => ({
    subCategoryName: '吊顶',
    subCategoryId: 'ceiling',
    duration: 1,
    demandCode,
    ...after('pipes', 1),
    beforeSubCategoryList: [{ demandValue: '1', subCategoryId: 'air', beforeTaskType: 'before_end' }],
  })
  const items = (demandCode = 'AIR') => [
    {
      name: '木作',
      childrenList: [
        { subCategoryName: '布管', subCategoryId: 'pipes', duration: 3 },
        { subCategoryName: '空调', subCategoryId: 'air', duration: 1, beforeStartDtOffset: 8 },
        choosing(demandCode),
      ],
    },
  ]
  const answered = (demandValue: string) => ({
    demand: async () => ({ customerDemandList: [{ demandCode: 'AIR', demandValue }] }),
  })
  // The first text tells the cases apart, since complaints about demands come before the notice of
  // the calculation.
  const ceiling = async (...asked: Parameters<typeof schedule>) => {
    const { plan, told } = await schedule(...asked)
    return [plan && dates(plan[0]!.childrenList!).at(-1), told[0]]
  }
  const calculating = '正在计算每个任务的工期，请稍等..'
  // The demand puts the ceiling after the air conditioning on day 8, so it starts on day 9, the
  // 12th.
  expect(await ceiling(answered('1'), items())).toEqual(['吊顶 03-12 1', calculating])
  // No choice fits the answer, so the task keeps its own predecessor: the pipes end on day 3 and
  // the ceiling starts on day 4, the 5th.
  expect(await ceiling(answered('0'), items())).toEqual([
    '吊顶 03-05 1',
    '任务《吊顶》的前置任务未找到，请检查前置任务配置是否正确',
  ])
  expect(await ceiling(answered('1'), items('HEAT'))).toEqual([
    '吊顶 03-05 1',
    '任务《吊顶》的前置任务中关联的需求配置有误，请检查模板任务配置',
  ])
  expect(await ceiling({}, items())).toEqual([null, '当前客户的客户需求未完善'])
})

it('keeps the days of an ordinary template', async () => {
  const items = [{ name: '水电', startDtOffset: 6, duration: 4, childrenList: [{ name: '布管', duration: 2 }] }]
  // The cast allows a single source, as this way of planning asks for nothing but the template's
  // items.
  const sources = { templateItems: async () => items } as unknown as PlanSources
  const plan = await planFromTemplate(order, sources)
  // A task without an offset starts on day 1, even when its node starts later.
  expect(dates([...plan!, ...plan![0]!.childrenList!])).toEqual(['水电 03-09 4', '布管 03-02 2'])
})
