/*
 * Starts a site, reopens a finished one, and sets its completion and cutting marks, besides naming
 * the cost sheets of a customer. Starting and reopening first check constructionStatus, then
 * change the site's dates and hand the site to build, so the dates must be written before that
 * call.
 */
import { schemeOf } from '../data/costControl.ts'
import { customerOf, siteOf } from '../data/customers.ts'
import { siteTasks } from '../data/plan.ts'
import { build } from '../data/planProgress.ts'
import { FINISHED, WAITING } from '../data/projects.ts'
import { Refusal, type Service } from '../service.ts'

const SHEETS: Partial<Record<string, string>> = {
  CustomerCostSchemeFile: 'VELK/images/cost/scheme.svg',
  CustomerProjectProfitFile: 'VELK/images/cost/profit.svg',
  CustomerProjectConstructionFile: 'VELK/images/cost/construction.svg',
}

/** What is done with a site in place, and what its actions ask beforehand. */
export function operationArea(rest: Service) {
  rest.get('/projectInfo/start', ({ input, db }) => {
    const site = siteOf(db, input.projectId)
    if (site.constructionStatus !== WAITING) throw new Refusal('当前工地已开工')
    // Checked before the site is touched, so a refused start leaves no start date behind.
    if (!siteTasks(db, site.id).length) throw new Refusal('当前工地未导入施工计划', 1200001)
    Object.assign(site, { startDt: Date.now(), currentDuration: 1 })
    build(db, site)
  })
  rest.post('/projectInfo/cancelFinish', ({ input, db }) => {
    const site = siteOf(db, input.id)
    if (site.constructionStatus !== FINISHED) throw new Refusal('当前工地未竣工')
    site.finishDt = null
    build(db, site)
    const customer = customerOf(db, site.customerId)
    // The customer's own record is moved back to construction too, as it carries a status apart
    // from the site's.
    Object.assign(customer, { customerStatus: 'customer_construct', serviceNode: 'n_construct' })
  })
  rest.post('/projectInfo/completeProject', ({ input, db }) => {
    // completionStatus is a mark of its own: setting or clearing it doesn't look at
    // constructionStatus.
    siteOf(db, input.id).completionStatus = 1
  })
  rest.post('/projectInfo/cancelCompleteProject', ({ input, db }) => {
    siteOf(db, input.id).completionStatus = null
  })
  rest.post<{ id: string; cuttingStatus: number }>('/projectInfo/updateCuttingStatus', ({ input, db }) => {
    siteOf(db, input.id).cuttingStatus = input.cuttingStatus
  })

  rest.get('/profit/getCustomerFile', ({ input, db }) => {
    // A missing scheme, one that isn't stored and an unknown fileType all leave path falsy and end
    // in an empty list.
    const path = schemeOf(db, input.customerId)?.isStored && SHEETS[input.fileType!]
    return path ? [{ path }] : []
  })
}
