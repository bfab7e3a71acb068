// @vitest-environment node
import { expect, it } from 'vitest'
import type { ConstructionBudget } from '../src/api/constructionBudget.ts'
import type { ProjectCompletionInfo, ProjectManagerSettlementItem } from '../src/api/settlement.ts'
import { addAmounts } from '../src/core/money.ts'
import { MANAGER, TestClient } from './testClient.ts'

/** The states of orders whose materials are on their way, or there. */
const SENT = ['200', '300', '301', '400', '401']

// Compares every site that the manager's settlement lists with three other sources: its budget,
// its final account and the paged lists of tickets, requests and materials. A sum that is worked
// out differently in one of these places fails here.
it('tells the same money on a site in its budget, its settlement, its final account and the records behind them', async () => {
  const client = new TestClient()
  await client.logIn(MANAGER)
  const { listCOS, settlementMoney } = (await client.get('/projectInfo/projectManagerSettlement')).data
  const sites: ProjectManagerSettlementItem[] = listCOS
  expect(addAmounts(sites.map((site) => site.settlementMoney))).toBe(settlementMoney)

  // The two ids are split off because the queries need them; `site` keeps the sums and the name
  // that labels a failure.
  for (const { projectId, customerId, ...site } of sites) {
    const info: ProjectCompletionInfo = (await client.get('/project/completion/info', { customerId })).data
    const budget: ConstructionBudget = (await client.get('/profit/constructionBudgetInfo', { customerId })).data
    expect(budget.totalPackageAmount, site.projectName).toBe(info.totalPackageAmount)
    const columnOf = (key: 'settlementAmount' | 'ticketAmount' | 'reqfundAmount' | 'paidAmount' | 'materialAmount') =>
      addAmounts(info.settlementItemCOS!.map((item) => item[key]))
    // Adds up one field over a single page of 200 records, so a site with more of them would be
    // summed short. `query` is spread last and can override the paging.
    const listed = async (path: string, field: string, query: object) => {
      const { data } = await client.post(path, { projectId, customerId, pageNo: 1, pageSize: 200, ...query })
      return addAmounts(data.records.map((record: Record<string, string>) => record[field]))
    }
    const managers = { permission: true, userType: 'PROJECT_MANAGER' }
    const asked = { ...managers, types: [1, 6, 4], userReqfundTypeList: [2] }
    const told = {
      due: info.settleAmount,
      work: info.totalPackageAmount,
      fines: info.ticketAmount,
      materials: info.fuliaoReqAmount,
      asked: info.reqAmount,
      paid: info.paidAmount,
      left: info.pendingSettlementAmount,
    }
    // A paid request counts twice over: under `asked`, which also takes those still to be paid or
    // audited, and under `paid`. Only passed tickets are fines.
    expect(told, site.projectName).toEqual({
      due: site.settlementMoney,
      work: addAmounts([site.packageMoney, site.modifyMoney]),
      fines: await listed('/violationTicket/selectInfoPage', 'price', { auditStatusList: ['auto_pass', 'pass'] }),
      materials: site.materialMoney,
      asked: await listed('/reqfund/queryListByUserType', 'requestMoney', {
        ...asked,
        auditStatusList: ['pay', 'todo_pay', 'auditing'],
      }),
      paid: await listed('/reqfund/page', 'requestMoney', { ...managers, auditStatusList: ['pay'] }),
      left: addAmounts([site.settlementMoney, -site.remitMoney!]),
    })
    // The same figures must also be the column sums of the account's own items. `work` and `left`
    // are not compared here, hence the partial match.
    expect(told, site.projectName).toMatchObject({
      due: columnOf('settlementAmount'),
      fines: columnOf('ticketAmount'),
      materials: columnOf('materialAmount'),
      asked: columnOf('reqfundAmount'),
      paid: columnOf('paidAmount'),
    })
    // Sites without material money are skipped; for the others, only orders in a `SENT` state may
    // add up to it.
    if (site.materialMoney) {
      expect(await listed('/picking/order/material/page', 'settlementPrice', { pickingOrderStatusList: SENT })).toBe(
        site.materialMoney,
      )
    }
  }
})
