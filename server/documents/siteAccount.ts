import { addAmounts, amountOf, type Amount } from '../../src/core/money.ts'
import { BUILDING_SHARE, buildingBudgets, schemeOf, worthOf, type Budget } from '../data/costControl.ts'
import { contracts, type Contract } from '../data/contracts.ts'
import type { Project } from '../data/projects.ts'
import type { Database } from '../database.ts'
import { isAgreed } from '../processes.ts'
import { pickingReturns, returnedOf } from './materialReturns.ts'
import { priceOf, totalOf } from './orderLines.ts'
import { penalties } from './penalties.ts'
import { pickingOrders } from './pickingOrders.ts'

export const SELF_RUN = 'construction_own'
/** Each company gives some of the work away, or keeps it, against the way in which the site is built. */
const AGAINST_THE_RULE: Record<string, string> = { construction_own: 'chaiqiang', construction_package: 'guanlifei' }

/** Work of one kind on a site, with what it may cost. */
export interface SiteWork {
  code: string
  name: string
  /** Done by a contractor for a fixed sum. */
  isPackage: boolean
  labour: number
  auxiliary: number
  budgets: Budget[]
}

/** What the changes of a contract add to its building work, or take from it. */
const shareOfChange = ({ contractAmount }: Contract) =>
  amountOf(contractAmount).times(BUILDING_SHARE).div(100).round(2).toNumber()

/** The changes that the customer has agreed to. */
export const siteChanges = (db: Database, customerId: string) =>
  contracts(db)
    .filter((entry) => entry.customerId === customerId && entry.contractChangeType && isAgreed(entry))
    .map((change) => ({ ...change, amount: shareOfChange(change) }))

/** The building work that the contract pays for, kind by kind: labour with the materials that it needs. */
export function siteWork(db: Database, { customerId, constructionMode }: Project): SiteWork[] {
  const isLabour = ({ types }: Budget) => types.includes(6)
  const worth = (drawn: Budget[]) => worthOf(db, customerId, drawn)
  const expenses = buildingBudgets.filter(({ code }) => !code)
  const isPackage = constructionMode !== SELF_RUN
  return [
    ...buildingBudgets.filter(isLabour).map((labour) => {
      const isFirst = buildingBudgets.find((one) => isLabour(one) && one.nodeType === labour.nodeType) === labour
      const materials = buildingBudgets.filter(
        ({ types, nodeType }) => isFirst && types.includes(4) && nodeType === labour.nodeType,
      )
      return {
        code: labour.code,
        name: labour.name,
        isPackage: isPackage !== (AGAINST_THE_RULE[constructionMode] === labour.code),
        labour: worth([labour]),
        auxiliary: worth(materials),
        budgets: [labour, ...materials],
      }
    }),
    { code: 'comprehensive', name: '综合项', isPackage, labour: worth(expenses), auxiliary: 0, budgets: expenses },
  ]
}

export const worthOfWork = (work: SiteWork[]) =>
  addAmounts(work.flatMap(({ labour, auxiliary }) => [labour, auxiliary]))

/** The auxiliary materials that a site has been sent, without those that went back. */
export const usedMaterials = (db: Database, projectId: string) =>
  pickingOrders(db)
    .filter((order) => order.projectId === projectId && isAgreed(order))
    .flatMap(({ lines }) => lines)
    .map((line) => ({ ...line, quantity: addAmounts([line.quantity, -returnedOf(pickingReturns(db), line.id)]) }))
    .filter(({ quantity }) => quantity > 0)
    .map((line) => ({ ...line, amount: priceOf(line) }))

export const penaltiesOn = (db: Database, projectId: string) =>
  penalties(db).filter((ticket) => ticket.projectId === projectId)

const sum = (records: { price: Amount }[]) => addAmounts(records.map(({ price }) => price))

/** What a site is due in all: what its work is worth, without fines and the materials that the company has sent. */
export function siteDue(db: Database, site: Project) {
  // Where the company builds itself, its cost control has counted the materials already.
  const hasOwnMaterials = site.constructionMode === SELF_RUN && schemeOf(db, site.customerId)
  const packageMoney = worthOfWork(siteWork(db, site))
  const modifyMoney = addAmounts(siteChanges(db, site.customerId).map(({ amount }) => amount))
  const ticketMoney = sum(penaltiesOn(db, site.id))
  const materialMoney = hasOwnMaterials ? 0 : totalOf(usedMaterials(db, site.id))
  const settlementMoney = addAmounts([packageMoney, modifyMoney, -ticketMoney, -materialMoney])
  return { packageMoney, modifyMoney, ticketMoney, materialMoney, settlementMoney }
}
