import axe from 'axe-core'
import { routes } from '../src/core/routes.ts'
import { expect, GUIDE, MANAGER, PROJECT_MANAGER, SITE, test, type Phone } from './phone.ts'

/** How many pages lie above each other at most. */
const PILE = 4
/**
 * One hands over to another app, and the window with it; one closes itself, as there is no release to install; one goes
 * back to its document, as nobody has read that, and one as soon as it hears that it has nothing left to do.
 */
const GONE_AT_ONCE = ['mp', 'upgrade', 'flow-check', 'wechat-bind']
/** The main pages stay in the document for good: last, they slow down no other. */
const inside = routes
  .filter(({ name }) => !GONE_AT_ONCE.includes(name))
  .sort((one, other) => Number(one.tab !== undefined) - Number(other.tab !== undefined))

/** Lists of the service, and which pages show a record of them instead of a site. */
const RECORDS: Record<string, string[]> = {
  '/customer/page': ['customer-info-index', 'customer-info-pc', 'updateCustomerBelong', 'followInfo'],
  '/customer/leads/page': ['potential-info-index'],
  '/material/selectPage': ['material-detail', 'material-store-detail', 'material-selection-selectionDetails'],
  '/picking/order/page': ['work-site-material-bill', 'send-purchase'],
  '/picking/order/return/page': ['retreat-material-detail'],
  '/saleOrder/page': ['work-site-main-material-bill-detail', 'material-selection-ordering-info'],
  '/saleOrder/return/page': ['material-selection-retreat-info'],
  '/workflowTaskInfo/pageByCriteria': ['flow-details'],
  '/re/statistics/page': ['building-list', 'new-building-list', 'business-analysis'],
  '/versions/page': ['update-log-detail'],
}
/** With an id they change what has it. */
const FORMS = [
  ...['uploadContract', 'uploadQuotation', 'uploadDrawings', 'uploadImportantFile', 'dispatchMeasure'],
  ...['project-completed', 'precautions-edit', 'work-site-postpone', 'other-approval', 'add-house', 'add-building'],
]

/** What each page is opened with. */
async function findQueries(phone: Phone) {
  const manager = await phone.as(MANAGER)
  const firstOf = async (list: string) => {
    const { records } = await manager.post(list, { pageNum: 1, pageSize: 1, tableType: 'myManage' })
    return records[0].id ?? records[0].businessId
  }
  const ids: Record<string, string> = Object.fromEntries(FORMS.map((name) => [name, '']))
  for (const [list, pages] of Object.entries(RECORDS)) {
    const id = await firstOf(list)
    for (const name of pages) ids[name] = id
  }
  const { customerId } = await manager.get(`/projectInfo/info?id=${SITE}&platformType=APP`)
  const articleId = await firstOf('/proxy/mcs/article/selectArticlePage')
  const common = { projectId: SITE, customerId, articleId, caseId: articleId, tableType: 'myManage' }
  return (name: string) =>
    new URLSearchParams({ id: ids[name] ?? SITE, ...common, url: '/bucket/VELK/files/sample.txt' })
}

/** Their colours were ordered: white titles on the light green of some bars, and names on a map. */
const AS_ORDERED = ['header[style*="rgb(17, 199, 135)"]', '.region-marker']

/** What keeps somebody from reading or using the page on top, each with its rule and the element. */
const findBarriers = ({ top }: Phone) =>
  top.evaluate(async (page, exclude) => {
    const { run } = (window as unknown as { axe: typeof axe }).axe
    const { violations } = await run({ include: [page], exclude }, { resultTypes: ['violations'], preload: false })
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) => nodes.map(({ html, failureSummary }) => `${id}: ${html}\n${failureSummary}`))
  }, AS_ORDERED)

for (const account of [PROJECT_MANAGER, MANAGER, GUIDE]) {
  test(`every page shows something to ${account}, and none breaks`, async ({ page, phone }) => {
    test.setTimeout(300_000)
    const problems: string[] = []
    let opened = ''
    // What the server refuses has been told to the user; the promise that nobody waits for says "Object".
    page.on('pageerror', ({ message }) => message !== 'Object' && problems.push(`${opened}: ${message}`))
    await phone.signIn(account)
    const queryOf = await findQueries(phone)

    await phone.open('/pages/mine/B')
    await page.evaluate(axe.source)
    for (const [index, { name, path }] of inside.entries()) {
      const open = (address: string) => page.evaluate((path) => window.phone.emit('newPath', { path }), address)
      if (index % PILE === 0) await open('/pages/mine/B')
      const before = await phone.top.getAttribute('data-page')
      opened = name
      await open(`/${path}?${queryOf(name)}`)
      if (name !== before) await expect(phone.top, `${name} opens`).not.toHaveAttribute('data-page', before!)
      const content = phone.top.locator(
        '.scroller > :visible:not(.tz-navbar), .scroller :is(img, iframe, canvas):visible, [role=dialog]:visible',
      )
      await expect.soft(content.first(), `${name} shows something`).toBeVisible()
      if (account !== MANAGER) continue
      await expect(phone.top.locator('[data-state=loading], .ghost'), `${name} has loaded`).toHaveCount(0)
      // What shows only in passing is gone when looked at again.
      await expect.soft.poll(() => findBarriers(phone), { message: `${name} can be read and used` }).toEqual([])
    }
    expect(problems).toEqual([])
  })
}
