import type { CustomerBelongChange } from '../../src/api/customer.ts'
import { contracts } from '../data/contracts.ts'
import { customerOf, isLost, refuseLost, type Customer } from '../data/customers.ts'
import { requirementOf } from '../data/demands.ts'
import { departments } from '../data/departments.ts'
import { leads } from '../data/leads.ts'
import { ESTIMATED, projectTemplates } from '../data/planTemplates.ts'
import { quotations } from '../data/quotations.ts'
import { paidFor, receipts } from '../data/receipts.ts'
import { staff } from '../data/staff.ts'
import { assignGuide } from '../data/team.ts'
import type { Database } from '../database.ts'
import { CANCELLED, voidContract } from '../documents/contracts.ts'
import { sitesToBe } from '../documents/launches.ts'
import { cancelProcess, processes, waitingTask } from '../processes.ts'
import { Refusal, type Service } from '../service.ts'

/** Money that the company holds or is about to: whoever leaves gets it back first. */
const hasPaid = (db: Database, id: string) =>
  paidFor(db, id) > 0 ||
  receipts(db).some(({ customerId, auditStatus }) => customerId === id && auditStatus === 'auditing')

/** The new owners, who are known by their ids: whoever is not replaced comes without a name. */
function ownersOf(db: Database, { idList, salesmanId, shopId }: CustomerBelongChange) {
  if (!idList.length) throw new Refusal('请选择要分配的记录')
  const guide = staff(db).find(({ id }) => id === salesmanId)
  const store = departments(db).find(({ id }) => id === shopId)
  if (!guide || !store) throw new Refusal('请选择归属导购和归属门店')
  return { guide, place: { shopId, shopName: store.name } }
}

const OBSTACLES = {
  EXIST_PROJECT: '该客户已发起工地，暂时无法弃单',
  EXIST_RECEIPT: '该客户有收款记录，请处理退款后重新弃单',
}

/** What keeps a customer from being given up: nobody can take that back. */
function obstacleFor(db: Database, customer: Customer) {
  const { id, projectId } = customer
  if (isLost(customer)) throw new Refusal('该客户已弃单')
  const isLaunched = projectId || sitesToBe(db).some(({ customerId }) => customerId === id)
  return isLaunched ? 'EXIST_PROJECT' : hasPaid(db, id) ? 'EXIST_RECEIPT' : undefined
}

/** What is done with a customer in place, and what its actions ask beforehand. */
export function customerOperationArea(rest: Service) {
  rest.post('/customer/checkLost', ({ input, db }) => obstacleFor(db, customerOf(db, input.id)) ?? 'NORMAL')
  rest.post<{ id: string; lostReason: string; lostRemark: string }>('/customer/lost', ({ input, db }) => {
    const { id, ...reason } = input
    const customer = customerOf(db, id)
    const obstacle = obstacleFor(db, customer)
    if (obstacle) throw new Refusal(OBSTACLES[obstacle])
    Object.assign(customer, reason, { customerStatus: 'customer_lose', nextFollowupDt: null })
    // Nothing is left to decide about them, nor for them to sign.
    const waiting = processes(db).filter((process) => process.customerId === id && waitingTask(process))
    for (const process of waiting) cancelProcess(db, process.id)
    const unsigned = contracts(db).filter((entry) => entry.customerId === id && entry.signStatus === 'wait_customer')
    for (const contract of unsigned) voidContract(db, contract, CANCELLED)
  })

  rest.post<CustomerBelongChange>('/customer/updateCustomerBelong', ({ input, db }) => {
    const { guide, place } = ownersOf(db, input)
    for (const customer of input.idList.map((id) => customerOf(db, id))) {
      Object.assign(customer, place)
      assignGuide(db, customer, guide)
    }
  })
  rest.post<CustomerBelongChange>('/customer/leads/updateCustomerBelong', ({ input, db }) => {
    const { guide, place } = ownersOf(db, input)
    for (const lead of leads(db))
      if (input.idList.includes(lead.id)) Object.assign(lead, place, { salesmanId: guide.id })
  })

  rest.get('/projectInfo/checkBeforeSave', ({ input, db }) => refuseLost(db, input.customerId, '发起项目'))
  rest.get('/cost/config/info', () => ({
    quotationSchemeModes: ['enter_by_budget', 'enter_by_designer'],
    constructionMode: 'construction_package,construction_own',
  }))
  // Half packages are built by others, who say how long it takes.
  rest.get('/quotation/scheme/selectFinalProjectTemplate', ({ input, db }) => {
    const customer = customerOf(db, input.customerId)
    const isQuoted = quotations(db).some(
      ({ customerId, isConfirmVersion }) => customerId === customer.id && isConfirmVersion,
    )
    if (!isQuoted || requirementOf(customer) === 'decoration') return []
    return projectTemplates.flatMap(({ id, name, category }) =>
      category === ESTIMATED ? { configId: id, configName: name } : [],
    )
  })
}
