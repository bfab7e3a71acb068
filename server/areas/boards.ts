/*
 * Computes the figures of the data boards: counts, amounts, averages, monthly trends and the
 * states of sites. Each handler takes its rows from salesOf or sitesOf, which apply the period,
 * the data scope and the chosen stores, and then only counts or sums them. Amounts go out in units
 * of 10,000 yuan, rounded to two decimals. The exported helpers are also what the rankings are
 * built on, so a change to the narrowing or rounding shows there too.
 */
import dayjs from 'dayjs'
import { contracts, isOwed, type Contract } from '../data/contracts.ts'
import { customers, isLost, projects } from '../data/customers.ts'
import { withSubdepartments } from '../data/departments.ts'
import { leads } from '../data/leads.ts'
import { delayOf } from '../data/plan.ts'
import { BUILDING, FINISHED, STOPPED, WAITING, type Project } from '../data/projects.ts'
import { payments } from '../data/receipts.ts'
import { scopeFilter, type Scoped } from '../data/scopes.ts'
import { passes } from '../filters.ts'
import type { Call, Service } from '../service.ts'

export interface BoardQuery {
  tableType: string
  timeFrame: string
  deptIdList: string[]
  contractType?: string
}

export type BoardCall = Pick<Call<BoardQuery>, 'input' | 'db' | 'user'>

/** Periods that begin so many days ago. */
const DAYS_BACK: Partial<Record<string, number>> = { 0: 1, 1: 7, 2: 30, 3: 60, 4: 90, 7: 0 }
/**
 * The current month and the five before it.
 */
const MONTHS = 6
/**
 * The order matters: a range ends where the next entry begins, and the last one has no upper end.
 */
const AMOUNT_RANGES = [
  { range: '10万以下', from: 0 },
  { range: '10-20万', from: 100_000 },
  { range: '20-30万', from: 200_000 },
  { range: '30万以上', from: 300_000 },
]

function beginOf(timeFrame: string) {
  const today = dayjs().startOf('day')
  const days = DAYS_BACK[timeFrame]
  // The test is for undefined because code 7 maps to 0 days. A plain truth test would let it fall
  // through and count everything instead of today.
  if (days !== undefined) return today.subtract(days, 'day').valueOf()
  // Weeks begin on Sunday, where day() is 0. For the quarter, August has month() 7, and 7 % 3 = 1
  // month back gives July.
  const begins: Partial<Record<string, dayjs.Dayjs>> = {
    5: today.startOf('year'),
    8: today.subtract(today.day(), 'day'),
    9: today.startOf('month'),
    10: today.startOf('month').subtract(today.month() % 3, 'month'),
  }
  // An unknown code gives 0, so that the period takes in all records.
  return begins[timeFrame]?.valueOf() ?? 0
}

/**
 * Amounts may be strings, and without Number the + would join them as text.
 */
const sum = (amounts: (number | string)[]) => amounts.reduce<number>((total, amount) => total + Number(amount), 0)
/** In units of 10,000 yuan, as the boards show amounts. */
const inTenThousands = (amount: number) => Math.round(amount / 100) / 100
/**
 * A customer with three contracts counts once.
 */
export const countCustomers = (rows: { customerId: string }[]) => new Set(rows.map(({ customerId }) => customerId)).size

/** Whether a record lies in the data scope and the stores that a board is asked about. */
function narrowing({ input, db, user }: BoardCall) {
  // The scope and the stores are worked out once per request, and the returned test is then run on
  // each row.
  const inScope = scopeFilter(db, user, input.tableType)
  const stores = withSubdepartments(db, input.deptIdList ?? [])
  return (customerId: string, record: Omit<Scoped, 'customerId'>, storeId: string) =>
    inScope({ ...record, customerId }) && passes(storeId, stores)
}

/** What was sold since the period began. */
export function salesOf(call: BoardCall, begin = beginOf(call.input.timeFrame)) {
  const { db } = call
  const isAskedFor = narrowing(call)
  const isInPeriod = ({ createTime }: { createTime: number }) => createTime >= begin
  // This isn't limited to the period yet, because a contract signed this month may belong to a
  // customer filed last year. Contracts and payments are matched through the ids of these
  // customers, so they follow the customer's scope and store.
  const filed = customers(db).filter((customer) => isAskedFor(customer.id, customer, customer.shopId))
  // What was agreed with customers who are lost doesn't count.
  const ids = new Set(filed.flatMap((customer) => (isLost(customer) ? [] : customer.id)))
  // Lost customers still count among the customers here, though their contracts and payments
  // don't.
  return {
    leads: leads(db).filter((lead) => isInPeriod(lead) && isAskedFor(lead.id, lead, lead.shopId)),
    customers: filed.filter(isInPeriod),
    contracts: contracts(db).filter(
      (row) => row.dataType === 'contract_common' && isOwed(row) && isInPeriod(row) && ids.has(row.customerId),
    ),
    payments: payments(db).filter((row) => isInPeriod(row) && ids.has(row.customerId)),
  }
}

/** The sites that were there at some time of the period. */
export function sitesOf(call: BoardCall) {
  const begin = beginOf(call.input.timeFrame)
  const isAskedFor = narrowing(call)
  // An unfinished site belongs to any period, however long ago it started. A finished one drops
  // out if it was finished before the period began.
  return projects(call.db).filter(
    (site) => isAskedFor(site.customerId, site, site.deptId) && (!site.finishDt || site.finishDt >= begin),
  )
}

/**
 * Whatever isn't contract_custom counts as decoration, so each contract falls into exactly one of
 * the two.
 */
export const byKind = (signed: Contract[]) => ({
  decoration: signed.filter(({ contractType }) => contractType !== 'contract_custom'),
  custom: signed.filter(({ contractType }) => contractType === 'contract_custom'),
})

/** What contracts come to in those units, for each of so many customers. */
export const worthOf = (signed: Contract[], customers = 1) =>
  customers ? inTenThousands(sum(signed.map(({ contractAmount }) => contractAmount)) / customers) : 0

export function boardArea(rest: Service) {
  const onBoard = (path: string, answer: (call: BoardCall) => unknown) =>
    rest.post<BoardQuery>(`/bulletin/board/${path}`, answer)

  onBoard('customerCount', (call) => {
    const sales = salesOf(call)
    return {
      customerLeadsTotal: sales.leads.length,
      customerTotal: sales.customers.length,
      contractCustomerTotal: countCustomers(sales.contracts),
      receiptCustomerTotal: countCustomers(sales.payments),
    }
  })
  onBoard('customerTotalAmount', (call) => {
    const sales = salesOf(call)
    return {
      receiptTotalAmount: inTenThousands(sum(sales.payments.map(({ amount }) => amount))),
      contractTotalAmount: worthOf(sales.contracts),
    }
  })
  onBoard('customerAvgAmount', (call) => {
    const sales = salesOf(call)
    const { decoration, custom } = byKind(sales.contracts)
    // The overall average divides by the customers filed in the period, the other two by the
    // customers who signed that kind of contract. Contracts of 1,000,000 yuan over 3 customers
    // give 33.33, and no customers give 0.
    return {
      customerAvgAmount: worthOf(sales.contracts, sales.customers.length),
      customerDecorationAvgAmount: worthOf(decoration, countCustomers(decoration)),
      customerCustomAvgAmount: worthOf(custom, countCustomers(custom)),
    }
  })
  onBoard('monthlyCustomer', (call) => {
    // In August this is 1 March. It replaces the period asked for, so timeFrame has no effect on
    // this board.
    const begin = dayjs()
      .startOf('month')
      .subtract(MONTHS - 1, 'month')
    const sales = salesOf(call, begin.valueOf())
    // Customers are given a customerId so that countCustomers can treat the three kinds alike.
    const kinds = {
      意向客户: sales.customers.map(({ id, createTime }) => ({ customerId: id, createTime })),
      合同客户: sales.contracts,
      订金客户: sales.payments,
    }
    // This yields 6 × 3 = 18 entries, including those with a count of zero. As month() starts at
    // 0, 1 is added for xmonth.
    return Array.from({ length: MONTHS }, (_, index) => begin.add(index, 'month')).flatMap((month) =>
      Object.entries(kinds).map(([customerStatusDesc, rows]) => ({
        customerStatusDesc,
        xmonth: month.month() + 1,
        ytotal: countCustomers(rows.filter(({ createTime }) => month.isSame(createTime, 'month'))),
      })),
    )
  })
  onBoard('customerAmountPercent', (call) => {
    const { contractType } = call.input
    const signed = salesOf(call).contracts
    // Without a type all contracts are taken. A type other than contract_custom selects
    // decoration.
    const orders = contractType ? byKind(signed)[contractType === 'contract_custom' ? 'custom' : 'decoration'] : signed
    return AMOUNT_RANGES.map(({ range, from }, index) => {
      const below = AMOUNT_RANGES[index + 1]?.from ?? Infinity
      // The lower end belongs to the range and the upper doesn't, so exactly 100,000 counts in the
      // second one.
      const count = orders.filter(({ contractAmount }) => +contractAmount >= from && +contractAmount < below).length
      // The share is a fraction: 1 of 4 orders gives 0.25. Without orders it would be NaN, but
      // then the count is 0 and the filter below drops the entry.
      return { range, count, percent: count / orders.length }
    }).filter(({ count }) => count)
  })

  onBoard('v2/projectDetailStatistics', (call) => {
    const sites = sitesOf(call)
    // sitesOf also returns sites that opened before the period, so the start is needed again to
    // count the new ones.
    const begin = beginOf(call.input.timeFrame)
    const count = (test: (site: Project) => boolean) => sites.filter(test).length
    const inState = (status: number) => count(({ constructionStatus }) => constructionStatus === status)
    // Only sites under construction are looked at, so these three figures split doingNum and leave
    // out sites that wait, stopped or are finished.
    const delayed = (delay: number) =>
      count((site) => site.constructionStatus === BUILDING && delayOf(call.db, site).extensionStatus === delay)
    return {
      projectTotalNum: sites.length,
      newOpenNum: count(({ startDt }) => !!startDt && startDt >= begin),
      waitNum: inState(WAITING),
      doingNum: inState(BUILDING),
      finishNum: inState(FINISHED),
      stopNum: inState(STOPPED),
      normalNum: delayed(0),
      doingDelayNum: delayed(1),
      finishDelayNum: delayed(2),
    }
  })
}
