import type { CategoryCost, PickingOrderCostInfo, WorkTypeCost } from '../../src/api/pickingOrder.ts'
import { addAmounts } from '../../src/core/money.ts'
import { budgetOf, granted } from '../data/costControl.ts'
import { projects, siteOf } from '../data/customers.ts'
import { materialCategories } from '../data/materialCategories.ts'
import { findMaterial } from '../data/materials.ts'
import { collection, type Database } from '../database.ts'
import type { Service } from '../service.ts'
import { pickingReturns, returnedOf } from './materialReturns.ts'
import { isStanding, totalOf, type OrderLine } from './orderLines.ts'
import { pickingOrders } from './pickingOrders.ts'

const categories = materialCategories.assistCategory!
/** The type of request that pays for them. */
const AUXILIARY = 4

/** The materials of a category that a site has ordered. Orders that were refused or given up don't count. */
const orderedLines = (db: Database, projectId: string, categoryId: string, editedId?: string) =>
  pickingOrders(db)
    .filter((order) => order.projectId === projectId && isStanding(order))
    .filter(({ id }) => id !== editedId)
    .flatMap(({ lines }) => lines)
    .filter(({ materialId }) => findMaterial(materialId).categoryId === categoryId)

/** What was meant for each category on each site: too little where an order was made under the approval for excesses. */
const budgets = collection('pickingBudgets', (db, random) => {
  const beyond = new Set(pickingOrders(db).flatMap(({ isBeyond, lines }) => (isBeyond ? lines : [])))
  const budgetOf = (lines: OrderLine[]) => {
    const excess = totalOf(lines.filter((line) => beyond.has(line)))
    const amount = excess ? totalOf(lines) - excess / 2 : totalOf(lines) * 1.2 + random.whole(5, 20) * 100
    return Math.ceil(amount / 10) * 10
  }
  return new Map(
    projects(db).flatMap(({ id }) =>
      categories.map((category) => [id + category.id, budgetOf(orderedLines(db, id, category.id))]),
    ),
  )
})

/** Sites that were launched later go by their cost control. */
const grantedFor = (db: Database, projectId: string, categoryId: string) =>
  granted(db, siteOf(db, projectId).customerId, [budgetOf(AUXILIARY, categoryId)!])

interface Ordering {
  asked?: AskedLine[]
  /** The order that they are on, if it has been saved: what it says now counts, not what it said before. */
  editedId?: string
}

/** One category of a site, with what else is to be ordered now. */
function costOf(
  db: Database,
  projectId: string,
  category: { id: string; name: string },
  { asked = [], editedId }: Ordering = {},
) {
  const placed = orderedLines(db, projectId, category.id, editedId)
  const lines = asked.map(({ id, materialId, quantity }) => ({ id, quantity, price: findMaterial(materialId).price }))
  const alreadyPlacedAmount = totalOf(placed)
  const returnedAmount = totalOf(
    placed.map(({ id, price }) => ({ price, quantity: returnedOf(pickingReturns(db), id) })),
  )
  const budget = budgets(db).get(projectId + category.id) ?? grantedFor(db, projectId, category.id)
  const left = addAmounts([budget, -alreadyPlacedAmount, returnedAmount])
  const added = totalOf(lines.filter((line) => !placed.some(({ id }) => id === line.id)))
  return {
    materialCategory: category.name,
    materialCategoryId: category.id,
    budget,
    alreadyPlacedAmount,
    returnedAmount,
    uncutAmount: Math.max(left, 0),
    excess: Math.max(addAmounts([added, -left]), 0),
    subtotal: totalOf(lines),
  } satisfies CategoryCost
}

/** The categories of some materials, each with what they add to it. */
export function costsWith(db: Database, projectId: string, asked: AskedLine[], editedId?: string) {
  const ofCategory = (id: string) => asked.filter(({ materialId }) => findMaterial(materialId).categoryId === id)
  const used = categories.filter(({ id }) => ofCategory(id).length)
  return used.map((category) => costOf(db, projectId, category, { asked: ofCategory(category.id), editedId }))
}

interface AskedLine {
  id?: string
  materialId: string
  materialCategoryId?: string
  quantity: number
}

interface CostQuery {
  customerId: string
  workType?: string | null
  workTypeSet?: string[]
  summaryAllType?: boolean
}

/** Negative while something is left: the app adds what is about to be ordered before it speaks of an excess. */
const beside = (settleAmount: number, payAmount: number): WorkTypeCost => ({
  settleAmount,
  payAmount,
  overPayAmount: addAmounts([payAmount, -settleAmount]),
})

/** The sums are those of the work types that are asked about, unless all are wanted. */
function costInfo(db: Database, query: CostQuery): PickingOrderCostInfo {
  const { customerId, workType, workTypeSet, summaryAllType } = query
  const workTypes = workType ? [workType] : (workTypeSet ?? [])
  const site = projects(db).find((project) => project.customerId === customerId)
  const costs = site ? categories.map((category) => costOf(db, site.id, category)) : []
  const mapOf = (asked: boolean) =>
    Object.fromEntries(
      costs
        .filter(({ materialCategory }) => workTypes.includes(materialCategory) === asked)
        .map(({ materialCategory, budget, alreadyPlacedAmount, returnedAmount }): [string, WorkTypeCost] => [
          materialCategory,
          beside(budget, addAmounts([alreadyPlacedAmount, -returnedAmount])),
        ]),
    )
  const [currentMap, otherMap] = [mapOf(true), mapOf(false)]
  const all = Object.values(workTypes.length && !summaryAllType ? currentMap : { ...currentMap, ...otherMap })
  return {
    ...beside(
      addAmounts(all.map(({ settleAmount }) => settleAmount)),
      addAmounts(all.map(({ payAmount }) => payAmount)),
    ),
    personalizedConstruction: 'control_price',
    currentMap,
    otherMap,
  }
}

/** What the auxiliary materials of a site may cost, and what they do. */
export function pickingCostArea(rest: Service) {
  rest.post<{ projectId: string; pickingOrderId?: string; materialPricePreviewList: AskedLine[] }>(
    '/picking/order/material/pricePreview',
    ({ input: { projectId, pickingOrderId, materialPricePreviewList: asked }, db }) => {
      const costs = costsWith(db, projectId, asked, pickingOrderId)
      return {
        materialPricePreviewList: costs,
        materialList: asked.map(({ materialId, quantity }) => ({
          materialId,
          previewPrice: totalOf([{ quantity, price: findMaterial(materialId).price }]),
        })),
        totalAmount: addAmounts(costs.map(({ subtotal }) => subtotal)),
      }
    },
  )
  rest.post<CostQuery>('/reqfund/pickingOrderCostInfo', ({ input, db }) => costInfo(db, input))
}
