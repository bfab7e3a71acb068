import { addAmounts, amountOf } from '../../src/core/money.ts'
import type { Database } from '../database.ts'
import { costSchemes } from './contracts.ts'
import { projects } from './customers.ts'
import { enumerations } from './enumerations.ts'
import { materialCategories } from './materialCategories.ts'
import { siteTasks } from './plan.ts'
import { buildingAmount, paidInstalments } from './receipts.ts'
import { stages } from './stages.ts'

/** What a site may spend on a kind of work or material. */
export interface Budget {
  /** The types of request that draw on it. */
  types: number[]
  code: string
  name: string
  /** In hundredths of the contract. */
  share: number
  /** The stage of the site that needs it. */
  nodeType: string
}

const WAGES = [1, 6]
const LABOUR: Record<string, [share: number, stage: string]> = {
  chaiqiang: [2, 'demolition'],
  shuidian: [6, 'plumbing'],
  fangshui: [2, 'waterproof'],
  niwa: [8, 'masonry'],
  mugong: [4, 'carpentry'],
  yougong: [5, 'painting'],
  other: [2, 'install'],
  guanlifei: [3, 'finish'],
}
const ASSIST: [number, string][] = [
  [4, 'plumbing'],
  [1.5, 'waterproof'],
  [5, 'masonry'],
  [2, 'carpentry'],
  [2.5, 'painting'],
  [1, 'install'],
]
/** Expenses that belong to no kind of work. */
export const expenses = ['垃圾清运费', '材料搬运费', '成品保护费', '开荒保洁费'].map((name, index) => ({
  id: `comprehensive_${index + 1}`,
  name,
}))

export const budgets: Budget[] = [
  ...enumerations.PersonTypeEnum!.map(({ value, desc }) => {
    const [share, stage] = LABOUR[value]!
    return { types: WAGES, code: String(value), name: desc, share, nodeType: `node_${stage}` }
  }),
  ...ASSIST.map(([share, stage], index) => {
    const { id, name } = materialCategories.assistCategory![index]!
    return { types: [4], code: id, name, share, nodeType: `node_${stage}` }
  }),
  ...materialCategories.materialCategory!.map(({ id, name }) => {
    return { types: [5], code: id, name, share: 4, nodeType: 'node_install' }
  }),
  { types: [2], code: '', name: '', share: 2, nodeType: 'node_demolition' },
  { types: [3], code: '', name: '', share: 2, nodeType: 'node_finish' },
]

/** The kind of labour or material of that code or name. */
export const budgetOf = (type: number, work = '') =>
  budgets.find(({ types, code, name }) => types.includes(type) && (code === work || name === work))

export const schemeOf = (db: Database, customerId?: string) =>
  costSchemes(db).find((scheme) => scheme.customerId === customerId)

const partOf = (db: Database, customerId: string, share: number) =>
  amountOf(buildingAmount(db, customerId)).times(share).div(100).round(2).toNumber()

/** Divides an amount by weights, to the cent; the last part takes what is left. */
export function divide(amount: number, weights: number[]) {
  const whole = addAmounts(weights)
  const parts = weights.slice(0, -1).map((weight) => amountOf(amount).times(weight).div(whole).round(2).toNumber())
  return [...parts, addAmounts([amount, ...parts.map((part) => -part)])]
}

/** What is asked for while the site is built. Main materials are paid by the company. */
export const MAIN_MATERIAL = 5
export const buildingBudgets = budgets.filter(({ types }) => !types.includes(MAIN_MATERIAL))
const buildingShares = buildingBudgets.map(({ share }) => share)
export const BUILDING_SHARE = addAmounts(buildingShares)

/** What there is for the whole building work: the price approved at the launch, or the usual part of the contract. */
export const packagePriceOf = (db: Database, customerId: string) =>
  Number(projects(db).find((site) => site.customerId === customerId)?.packagePrice) ||
  partOf(db, customerId, BUILDING_SHARE)

/** What those budgets come to. Main materials have a part of the contract for themselves. */
export function worthOf(db: Database, customerId: string, drawn: Budget[]) {
  const amounts = divide(packagePriceOf(db, customerId), buildingShares)
  return addAmounts(
    drawn.map((budget) => amounts[buildingBudgets.indexOf(budget)] ?? partOf(db, customerId, budget.share)),
  )
}

/** What the cost control grants to them; nothing where costs are not controlled. */
export const granted = (db: Database, customerId: string, drawn: Budget[]) =>
  schemeOf(db, customerId) ? worthOf(db, customerId, drawn) : 0

const ACCEPTANCE = 3
const DONE = 2

/** In which periods money can be requested: until the site has got so far, once that has been paid and accepted. */
const PERIODS = [
  { share: 35, until: 'node_waterproof', receiptPlanNum: 1, after: [] },
  { share: 38, until: 'node_carpentry', receiptPlanNum: 1, after: ['node_plumbing', 'node_waterproof'] },
  { share: 20, until: 'node_install', receiptPlanNum: 2, after: ['node_masonry', 'node_carpentry'] },
  { share: 7, until: 'node_finish', receiptPlanNum: 3, after: ['node_painting', 'node_finish'] },
]

const stageNumber = (nodeType: string) => stages.findIndex((stage) => stage.nodeType === nodeType)

/** The period in which the work of a stage is paid. */
export const periodOfStage = (nodeType: string) =>
  PERIODS.findIndex(({ until }) => stageNumber(nodeType) <= stageNumber(until)) + 1

/** On some sites each request names its period; on the others the amounts fill them one after the other. */
export const planMode = (customerId: string) => (Number(customerId) % 4 === 0 ? 'manual' : 'auto')

/** The periods of a site's request plan, with how far the customer and the site have got. */
export function requestPlan(db: Database, customerId: string) {
  const site = projects(db).find((project) => project.customerId === customerId)
  const nodes = siteTasks(db, site?.id ?? '')
  const instalments = paidInstalments(db, customerId)
  const amounts = divide(
    packagePriceOf(db, customerId),
    PERIODS.map(({ share }) => share),
  )

  return PERIODS.map(({ receiptPlanNum, after }, index) => ({
    planNum: index + 1,
    planAmount: amounts[index]!,
    receiptPlanNum,
    receiptPlan: instalments.find(({ planNum }) => planNum === receiptPlanNum),
    acceptances: after.map((nodeType) => {
      const node = nodes.find((entry) => entry.nodeType === nodeType)
      const tasks = node?.childrenList.filter(({ type }) => type === ACCEPTANCE) ?? []
      return {
        nodeType,
        nodeTypeName: node?.name ?? '',
        haveTask: tasks.length > 0,
        completed: tasks.every(({ status }) => status === DONE),
      }
    }),
  }))
}
