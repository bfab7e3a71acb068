/*
 * Pins down which approval an order starts with, by running decidePlacement against a fake server.
 * The company helper installs the server's answers, so it has to run before the call under test,
 * and a later call replaces the earlier answers. The table covers the decisions; the tests after
 * it cover the choice among processes and questions that fail.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { decidePlacement, startWithAll } from './placement'

const DIRECT = { purchaseMethods: 'SUPPLIER_DIRECT_PROCUREMENT' }
const STORE = { purchaseMethods: 'WAREHOUSE_DIRECT' }

beforeEach(() => void vi.useFakeTimers())

/** A company with these approvals, each with another process to choose, which lets direct deliveries through or not. */
function company({ approvals = [] as string[], letsThrough = false, fails = '' }) {
  fakeServer(({ path, data }) => {
    if (data.switchType === fails) return refused()
    // Questions about the switch are answered here, before the approvals are looked at, since they
    // carry a switch type and no audit type.
    if (path.endsWith('/getBySwitchType')) return ok({ enabled: letsThrough ? 1 : 0 })
    if (data.auditType === fails) return refused()
    // An approval that is not set up is a successful answer without a process, unlike a refusal:
    // the first lets the decision go on, the second must end it with null.
    if (!approvals.includes(String(data.auditType))) return ok(path.includes('/list') ? [] : null)
    const process = { processDefinitionId: data.auditType, processTemplateId: '1' }
    // The process is named after its audit type, so the expected values below tell directly which
    // approval was found.
    return ok(path.includes('/list') ? [{ ...process, processDefinitionId: 'other' }, process] : process)
  })
}

// The columns are title, isBeyond, lines, approvals set up, the company's switch and the expected
// process; undefined means a start without approval. In the third row no process exists for the
// excess, and the STORE line rules out the automatic way, so SALE_ORDER is left.
it.each([
  ['an excess is approved as such, whoever delivers', true, [DIRECT], ['SALE_ORDER_EXCESS'], true, 'SALE_ORDER_EXCESS'],
  ['without an approval of excesses direct deliveries go through', true, [DIRECT], ['SALE_ORDER'], true, undefined],
  ['the usual approval stands in for one of excesses', true, [DIRECT, STORE], ['SALE_ORDER'], true, 'SALE_ORDER'],
  ['nobody approves', true, [STORE], [], true, undefined],
  ['direct deliveries go through', false, [DIRECT], ['SALE_ORDER', 'SALE_ORDER_EXCESS'], true, undefined],
  ['the company lets nothing through', false, [DIRECT], ['SALE_ORDER'], false, 'SALE_ORDER'],
  ['an order without lines is no direct delivery', false, [], ['SALE_ORDER'], true, 'SALE_ORDER'],
])('%s', async (_, isBeyond, lines, approvals, letsThrough, expected) => {
  company({ approvals, letsThrough })
  const placement = await decidePlacement({ kind: 'sale', customerId: '1', isBeyond, lines })
  expect(placement?.config?.processDefinitionId).toBe(expected)
})

it('offers all processes where the user chooses, and takes the single one where nobody does', async () => {
  company({ approvals: ['SALE_ORDER'] })
  const order = { kind: 'sale' as const, customerId: '1', isBeyond: true, lines: [STORE] }
  const idsOf = async (asked: Parameters<typeof decidePlacement>[0]) =>
    (await decidePlacement(asked))?.processes.map(({ processDefinitionId }) => processDefinitionId)
  // The same company is asked twice: with "choose" the whole list comes back in the server's
  // order, without it just the one process in force.
  expect(await idsOf({ ...order, lookup: 'choose' })).toEqual(['other', 'SALE_ORDER'])
  expect(await idsOf(order)).toEqual(['SALE_ORDER'])
})

it('places nothing while an approval or its approvers are unknown', async () => {
  const order = { kind: 'picking' as const, customerId: '1', isBeyond: true, lines: [STORE] }
  // The very first question fails here. Going on to the usual approval would let an excess pass
  // unnoticed.
  company({ fails: 'PROJECT_MATERIAL_EXCESS' })
  expect(await decidePlacement(order)).toBeNull()
  // Now the excess has no approval and the line comes from the store, so the usual approval is the
  // question that fails.
  company({ fails: 'PROJECT_MATERIAL' })
  expect(await decidePlacement(order)).toBeNull()
  // Without an excess and with a direct delivery the switch is asked first. Its failure gives null
  // although the usual approval could be found.
  company({ fails: 'SUPPLIER_DIRECT_PROCUREMENT_AUTOMATED_PICKING_ORDER', approvals: ['PROJECT_MATERIAL'] })
  expect(await decidePlacement({ ...order, isBeyond: false, lines: [DIRECT] })).toBeNull()
  company({ approvals: ['PROJECT_MATERIAL'] })
  const placement = (await decidePlacement(order))!
  // The placement is decided while the server still answers, so only the search for approvers
  // fails. The result must be false, as null would mean that no approval applies.
  fakeServer(() => refused())
  expect(await startWithAll(placement)).toBe(false)
})
