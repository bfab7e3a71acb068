/*
 * Tests the orderable materials against a fake server whose answers are variables. The setup
 * restores most of them before each test, and open loads the list and hands out helpers to look at
 * it. The tests cover grouping, choosing, keeping a choice through reloads, the order of writes,
 * and what happens when excess or cost control cannot be learnt.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { feedback } from '@/core/feedback'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { useOrderableMaterials } from './useOrderableMaterials'

/**
 * The fields come last and so replace the defaults; without an orderStatus the row can be ordered.
 */
const row = (id: string, materialCategory: string, fields = {}) => ({
  ...{ id, materialId: `m${id}`, materialName: `物料${id}`, materialCategory, materialQty: 2, costPrice: 10 },
  ...{ defaultSupplierId: 's1', defaultSupplierName: '匠禾', ...fields },
})
/**
 * Rows 3 and 5 are locked by their order states and row 6 by being disabled, which leaves 1, 2 and
 * 4 free.
 */
const ROWS = [
  row('1', ''),
  row('2', '瓷砖'),
  row('3', '瓷砖', { orderStatus: '300', orderId: '9' }),
  row('4', '木门', { materialQty: 0, purchaseMethods: 'SUPPLIER_DIRECT_PROCUREMENT' }),
  row('5', '木门', { orderStatus: 10, orderId: '9' }),
  row('6', '灯具', { materialStatus: 'DISABLED' }),
]
const LIMITS = { categoryName: '瓷砖', totalAmount: 100, totalCount: 10, overAmount: -15, overCount: 1 }

/**
 * The fake server reads these at each request, so a test can change an answer after open.
 */
let rows = ROWS
let excess: unknown
let scheme: unknown
let whitelist: unknown
let limits: unknown
/** Answers each change. */
let stored: unknown

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  useUserStore().userInfo = { id: '1', tenant: { id: '1' } } as never
  rows = ROWS
  excess = ok([{ materialId: 'm2', excessQuantity: '1.5' }])
  scheme = ok({ controlMethod: 1, status: 'complete' })
  limits = ok([LIMITS])
  stored = ok()
})

async function open({ isPicker = false } = {}) {
  const sent = fakeServer(({ path }) => {
    // Cloned because loading fills in defaults on the rows themselves, which would otherwise alter
    // ROWS for later tests.
    if (path.endsWith('/customerMaterial/order/page')) return ok({ records: structuredClone(rows), total: rows.length })
    if (path.endsWith('/getByCustomerId')) return scheme
    if (path.endsWith('/whitelist/exists')) return whitelist
    if (path.endsWith('/categorySummary')) return limits
    if (path.includes('/order/update')) return stored
    return path.endsWith('/getExcess') ? excess : ok()
  })
  const materials = useOrderableMaterials('1', { isPicker })
  await vi.waitFor(() => expect(materials.list.state).toBe('ready'))
  const group = (name: string) => materials.groups.find((entry) => entry.name === name)!
  // Looked up anew at each call, so after a reload it gives the new row.
  const line = (id: string) => materials.groups.flatMap(({ lines }) => lines).find((entry) => entry.id === id)!
  const chosen = () => materials.selection.chosen.map(({ id }) => id).join('')
  return { sent, materials, group, line, chosen }
}

it('offers what has not been ordered, the unsorted last, as it is usually bought', async () => {
  const { materials, line } = await open()
  const shown = materials.groups.map(({ name, lines }) => `${name} ${lines.map(({ id }) => id).join('')}`)
  // Locked rows are listed before free ones, hence 3 before 2 and 5 before 4.
  expect(shown).toEqual(['瓷砖 32', '木门 54', '灯具 6', ' 1'])
  expect(materials.waiting).toBe(3)
  // Bought from the store, the row gets no supplier although it has a default one.
  expect(line('1')).toMatchObject({ purchaseMethods: 'WAREHOUSE_DIRECT', supplierId: '' })
  // The quantity of 0 has become 1, and this purchase method takes over the default supplier.
  expect(line('4')).toMatchObject({ materialQty: 1, supplierId: 's1', supplierName: '匠禾' })

  const picker = await open({ isPicker: true })
  // A picker gets only the free rows 2, 4 and 1, so the category of row 6 disappears.
  expect(picker.materials.groups.map(({ lines }) => lines.length)).toEqual([1, 1, 1])
})

it('ticks a category with all that can be ordered of it, and counts what that goes beyond its limits', async () => {
  const { materials, group, line, chosen } = await open()
  await materials.toggle(line('4'))
  // Row 5 is already placed and does not count, so row 4 alone completes the category.
  expect(materials.ticked.has('木门')).toBe(true)
  await materials.toggle(line('2'))
  // Row 3 is locked but not placed, so it still counts as open and keeps the category unticked.
  expect(materials.ticked.has('瓷砖')).toBe(false)
  expect(line('2').excessQuantity).toBe(1.5)
  // The amount is -15 + 2 × 10 = 5 and the count 1 + 2 = 3.
  expect(materials.figuresOf(group('瓷砖'))).toMatchObject({ excessAmount: 5, excessCount: 3 })

  // The category was ticked, so this takes row 4 out again and leaves row 2.
  await materials.toggleCategory(group('木门'))
  expect(chosen()).toBe('2')
  for (const refuse of [() => materials.toggle(line('3')), () => materials.toggleCategory(group('灯具'))]) {
    feedback.toast = null
    await refuse()
    vi.advanceTimersByTime(0)
    expect(feedback.toast).toMatchObject({ text: expect.stringContaining('不可下单') })
  }
  expect(chosen()).toBe('2')
})

it('keeps what is chosen through a search and through other orders', async () => {
  const { sent, materials, line, chosen } = await open()
  // Setting a quantity also chooses the row, so 2 comes first in the order of choice.
  materials.setQuantity(line('2'), 7)
  await materials.toggle(line('1'))
  await materials.toggle(line('4'))
  expect(sent.find(({ path }) => path.endsWith('/order/update'))?.data).toEqual({ id: '2', materialQty: 7 })

  materials.words = '瓷砖'
  rows = ROWS.filter(({ materialCategory }) => materialCategory === '瓷砖')
  await materials.list.load()
  // Rows 1 and 4 are missing from the search result but stay chosen, because search words are set.
  expect(chosen()).toBe('214')
  // The choice now holds the newly loaded row, with the user's 7 carried over the 2 from the
  // server.
  expect(materials.selection.chosen[0]).toBe(line('2'))
  expect(line('2').materialQty).toBe(7)

  materials.words = ''
  // Without search words a missing row counts as gone, so 1 is dropped; 4 is dropped because it is
  // now locked.
  rows = ROWS.slice(1).map((entry) => (entry.id === '4' ? { ...entry, orderStatus: 100, orderId: '8' } : entry))
  await materials.list.load()
  expect(chosen()).toBe('2')
})

it('stores the latest quantity and remark, and neither reads nor orders before', async () => {
  const { sent, materials, line } = await open()
  let answer = (_: unknown) => {}
  // Stays pending until answer is called, which holds back the first write and all that queues
  // behind it.
  stored = new Promise((resolve) => (answer = resolve))
  sent.length = 0
  for (const [quantity, remark] of [
    [3, '急'],
    [4, '不急'],
    [5, '周五送'],
  ] as const) {
    materials.setQuantity(line('2'), quantity)
    line('2').remark = remark
    void materials.saveRemark(line('2'))
    // Lets the first write go out before the next quantity is set.
    await vi.advanceTimersByTimeAsync(10)
  }
  // Both start while the first write is unanswered and have to wait for the queued ones too.
  const [reading, ordering] = [materials.list.load(), materials.findBeyond()]
  answer(ok())
  await Promise.all([reading, ordering])
  const told = sent.filter(({ path }) => /order.(update|page)/.test(path))
  // Quantity 4 and the first two remarks were overtaken while waiting. The undefined is the page
  // request, which has neither field, and it comes last.
  expect(told.map(({ data }) => data.materialQty ?? data.remark)).toEqual([3, 5, '周五送', undefined])
})

it('never takes an excess that could not be learnt for none', async () => {
  const { materials, line } = await open()
  excess = refused('服务繁忙')
  // Null means unknown, whereas an empty list would mean that nothing is in excess.
  expect(await materials.checkExcess([line('2')])).toBeNull()
  vi.advanceTimersByTime(0)
  expect(feedback.toast?.text).toBe('获取超限数量失败:服务繁忙')
  // The 1.5 learnt while loading is kept.
  expect(line('2').excessQuantity).toBe(1.5)
  excess = new Error('offline')
  expect(await materials.checkExcess([line('2')])).toBeNull()
})

it('asks again how costs are controlled until it knows, before it judges what is ordered', async () => {
  scheme = new Error('offline')
  const { materials, line } = await open()
  await materials.toggle(line('2'))
  excess = ok([{ materialId: 'm2', excessQuantity: '0', excessAmount: '5' }])
  // The control is still unknown after another try, so the chosen row is not judged at all.
  expect(await materials.findBeyond()).toBeNull()
  vi.advanceTimersByTime(0)
  expect(feedback.toast?.text).toBe('获取是否超额失败')

  // From here each step lets one more request succeed; the result stays null until scheme,
  // whitelist and limits are all known.
  scheme = ok({ controlMethod: 3 })
  whitelist = refused()
  expect(await materials.findBeyond()).toBeNull()
  whitelist = ok(true)
  limits = refused()
  expect(await materials.findBeyond()).toBeNull()
  limits = ok([LIMITS])
  // Reported with an excess quantity of 0 and an excess amount of 5.
  expect(await materials.findBeyond()).toMatchObject([{ materialId: 'm2' }])
})
