/*
 * Ranks project managers by their sites and salespeople by their contracts, and gives totals for
 * the whole company. The rankings take rows already narrowed by sitesOf or salesOf, and ranked
 * groups them by name, computes the figures of each group and sorts. The company routes use the
 * same figure functions on lists that aren't narrowed by period, scope or store.
 */
import { contracts, type Contract } from '../data/contracts.ts'
import { customers, projects } from '../data/customers.ts'
import { BUILDING, FINISHED, type Project } from '../data/projects.ts'
import { delayOf } from '../data/plan.ts'
import { payments } from '../data/receipts.ts'
import { guideOf, teamMembers } from '../data/team.ts'
import type { Database } from '../database.ts'
import type { Service } from '../service.ts'
import { byKind, countCustomers, salesOf, sitesOf, worthOf, type BoardQuery } from './boards.ts'

/**
 * Sites in other states count in the total only, so building and finished needn't add up to it.
 * Extensions are counted whatever the state of the site.
 */
const siteTotals = (db: Database, sites: Project[]) => {
  const count = (status: number) => sites.filter(({ constructionStatus }) => constructionStatus === status).length
  return {
    allProjectTotal: sites.length,
    beUnderConstructionTotal: count(BUILDING),
    completedTotal: count(FINISHED),
    extensionTotal: sites.filter((site) => delayOf(db, site).extensionStatus).length,
  }
}

const performance = (signed: Contract[]) => {
  // Each amount is rounded by itself, so the parts can differ from the total: two contracts of 50
  // yuan, one of each kind, give 0.01 and 0.01 beside a total of 0.01.
  const { decoration, custom } = byKind(signed)
  return {
    contractTotalAmount: worthOf(signed),
    decorationTotalAmount: worthOf(decoration),
    customTotalAmount: worthOf(custom),
  }
}

/** The figures of each name, the largest first. What is in nobody's hands ranks nobody. */
function ranked<Row, Figures>(
  rows: Row[],
  nameOf: (row: Row) => string,
  figuresOf: (rows: Row[]) => Figures,
  sizeOf: (figures: Figures) => number,
) {
  // Rows named A, '', B, A give A with two rows and B with one. The sort is stable, so equal
  // figures keep the order in which the names first appeared.
  return [...new Set(rows.map(nameOf).filter(Boolean))]
    .map((name) => ({ name, ...figuresOf(rows.filter((row) => nameOf(row) === name)) }))
    .sort((a, b) => sizeOf(b) - sizeOf(a))
}

export function boardRankingArea(rest: Service) {
  rest.post<BoardQuery>('/bulletin/board/projectManagerRanking', (call) => {
    const managers = teamMembers(call.db).filter(({ userType }) => userType === 'PROJECT_MANAGER')
    // The first manager found for a site gets it. A site without one yields an empty name, which
    // ranked leaves out.
    const managerOf = ({ id }: Project) => managers.find(({ projectId }) => projectId === id)?.userName ?? ''
    const totalsOf = (sites: Project[]) => siteTotals(call.db, sites)
    const rows = ranked(sitesOf(call), managerOf, totalsOf, ({ allProjectTotal }) => allProjectTotal)
    return rows.map(({ name, ...totals }) => ({ projectManager: name, ...totals }))
  })
  rest.post<BoardQuery>('/bulletin/board/customerPerformanceOrg', (call) => {
    const sellerOf = ({ customerId: id }: Contract) => guideOf(call.db, { id }).salesman ?? ''
    const rows = ranked(salesOf(call).contracts, sellerOf, performance, (amounts) => amounts.contractTotalAmount)
    return rows.map(({ name, ...amounts }) => ({ salesman: name, ...amounts }))
  })

  /** For those who look after companies: here everybody works for one. */
  const onCompanies = (path: string, figuresOf: (db: Database) => object) =>
    rest.post(`/bulletin/board/${path}`, ({ db }) => [{ corpName: db.company.corpName, ...figuresOf(db) }])
  onCompanies('dragonTigerRankingByTenantId', (db) => siteTotals(db, projects(db)))
  onCompanies('customerPerformance', (db) => performance(contracts(db)))
  onCompanies('customerContract', (db) => ({
    dreamCustomerTotal: customers(db).length,
    receiptCustomerTotal: countCustomers(payments(db)),
    contractCustomerTotal: countCustomers(contracts(db)),
  }))
}
