/*
 * Mounts the cart page on a fake server, taps its controls by their text and checks the questions
 * asked, the requests sent and the order data left in storage. The picker and the navigation are
 * replaced, so no test leaves the page. Prices are computed from the quantities that the page asks
 * about, which ties the sums on the screen to the cart. Answers to changes of the cart come from
 * one shared variable that a test can set to a refusal or to a promise it settles later.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import type { Material } from '@/api/material'
import { pageKey } from '@/composables/page/usePage'
import { pick } from '@/composables/pickers/pick'
import { feedback } from '@/core/feedback'
import * as navigation from '@/core/navigation'
import { routeByName } from '@/core/routes'
import { getStorageJson } from '@/core/storage'
import { useUserStore } from '@/stores/userState'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import ShoppingCar from './shoppingCar.vue'

vi.mock('@/composables/pickers/pick', () => ({ pick: vi.fn() }))

/**
 * Price of one piece. With 5 of each, sand costs 34 and glue 180, together the 214 of the masonry
 * category, and paint costs 1590.
 */
const PRICES: Record<string, number> = { sand: 6.8, glue: 36, paint: 318 }

/**
 * The given fields replace the defaults of materialCO, while the quantity is 5 unless a test
 * spreads the result and changes it.
 */
const material = (id: string, fields: Partial<Material> = {}) => ({
  materialCO: { id, name: id, categoryId: 'masonry', categoryName: '泥瓦辅材', status: 'ENABLE', ...fields },
  quantity: 5,
})
const SAND = material('sand', { availableInventory: 100, purchaseMethods: 'WAREHOUSE_DIRECT' })
/**
 * Has 2 in stock for the 5 in the cart and no supplier, so it is the material that raises
 * questions.
 */
const GLUE = material('glue', { availableInventory: 2, purchaseMethods: 'SUPPLIER_DIRECT_PROCUREMENT' })
const WITHDRAWN = material('paint', { status: 'DISABLED', categoryId: 'painting', categoryName: '油漆辅材' })

/** Answers each change of the cart. */
let stored: unknown

beforeEach(() => {
  stored = ok()
  setActivePinia(createPinia())
  vi.spyOn(useUserStore(), 'checkPermissionBtn').mockReturnValue(true)
  vi.spyOn(navigation, 'push').mockResolvedValue(undefined as never)
})

async function open(cart: object[], site: object = { cuttingStatus: 1 }) {
  const sent = fakeServer(({ path, data }) => {
    if (path.endsWith('/getByProjectId')) return ok(cart)
    // Read when the request comes in, so a test sets it just before the tap it is meant for.
    if (path.endsWith('/updateByProjectId')) return stored
    if (path.endsWith('/projectInfo/info')) return ok({ id: '7', customerId: 'c', ...site })
    if (!path.endsWith('/pricePreview')) return ok()
    const asked = data.materialPricePreviewList as { materialId: string; quantity: number }[]
    // The categories come in another order than in the cart.
    return ok({
      materialList: asked.map(({ materialId, quantity }) => ({
        materialId,
        previewPrice: Math.round(PRICES[materialId]! * quantity * 100) / 100,
      })),
      materialPricePreviewList: [
        { materialCategoryId: 'painting', subtotal: 1590 },
        { materialCategoryId: 'masonry', subtotal: 214 },
      ],
    })
  })
  const page = navigation.createEntry(routeByName('work-site-shopping-car'), 'projectId=7&tableType=myManage', 1)
  const wrapper = mount(ShoppingCar, { global: { provide: { [pageKey as symbol]: page } } })
  await flushPromises()
  // Takes the first button or checkbox whose whole text matches, and fails if there is none.
  const tap = async (text: string) => {
    await wrapper
      .findAll('button, .van-checkbox')
      .find((element) => element.text() === text)!
      .trigger('click')
    await flushPromises()
  }
  return { wrapper, sent, tap }
}

/** Answers the question that is open, and tells what it was. */
async function answer(confirm: boolean) {
  // Read before closing, as closing may put another question in its place.
  const question = feedback.modal?.content
  feedback.modal?.close({ confirm, content: '' })
  await flushPromises()
  return question
}

it('orders what is ticked and still on offer, once the user has seen what is short', async () => {
  // Glue gets a supplier here, so its stock is the one thing left to ask about besides the
  // purchase methods.
  const { wrapper, tap } = await open([SAND, { ...GLUE, supplierId: 's' }, WITHDRAWN])
  expect(wrapper.findAll('section > header').map((header) => header.text())).toEqual([
    '泥瓦辅材本次小计：¥214.00',
    '油漆辅材本次小计：¥1590.00',
  ])
  await tap('全选')
  // Paint is withdrawn and can't be ticked by 全选, so its 1590 is missing from the total.
  expect(wrapper.text()).toContain('合计：¥214.00')
  await tap('去下料')
  expect(await answer(true)).toBe('【glue】当前可用库存数量不足，是否继续下料？')
  expect(await answer(true)).toMatch(/^请再次确认所有物料的采购方式/)
  // Sand is delivered from the warehouse and goes on with an empty supplier, and the withdrawn
  // paint is not passed on at all.
  expect(getStorageJson('carData')).toMatchObject([
    { materialId: 'sand', quantity: 5, purchaseMethods: 'WAREHOUSE_DIRECT', supplierId: '' },
    { materialId: 'glue', quantity: 5, purchaseMethods: 'SUPPLIER_DIRECT_PROCUREMENT', supplierId: 's' },
  ])
  expect(navigation.push).toHaveBeenCalledWith('work-site-confirm-receipt', { projectId: '7' })
})

it('stores the chosen supplier for its own material only, whatever else is ticked', async () => {
  const PAINT = material('paint', { purchaseMethods: 'SUPPLIER_DIRECT_PROCUREMENT' })
  // Sand needs no supplier and paint has one, so the button 请选择 belongs to glue.
  const { sent, tap } = await open([SAND, { ...PAINT, supplierId: 's' }, GLUE])
  vi.mocked(pick).mockResolvedValueOnce({ id: 'other', supplierName: '匠禾' })
  await tap('全选')
  await tap('请选择')
  // Exactly one update is expected, though all three materials are ticked.
  const stored = sent.filter(({ path }) => path.includes('/cart/update')).map(({ data }) => data)
  expect(stored).toEqual([{ projectId: '7', materialId: 'glue', quantity: 5, supplierId: 'other' }])
})

it.each([
  ['the site may order nothing', [SAND], { cuttingStatus: 0 }, '该工地已经禁止下料，如有疑问请联系管理员。'],
  ['nobody is to deliver a material', [GLUE], undefined, '请选择供应商'],
  ['everything has been withdrawn', [WITHDRAWN], undefined, '您未选择材料，不可直接下单'],
])('orders nothing when %s', async (_, cart, site, reason) => {
  // Only setTimeout is faked, so the promises that the page waits for still settle by themselves.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const { tap } = await open(cart, site)
  await tap('全选')
  await tap('去下料')
  // Runs the timers that are due at once, before the toast is read.
  vi.advanceTimersByTime(0)
  expect(feedback.toast?.text).toBe(reason)
  expect(navigation.push).not.toHaveBeenCalled()
})

it('orders what has been asked for once the server has it, and nothing when it refuses', async () => {
  // The server keeps this very array, so replacing an entry later changes what it answers to the
  // next load.
  const cart = [SAND]
  const { wrapper, tap } = await open(cart)
  const quantity = wrapper.get<HTMLInputElement>('input[role=spinbutton]')
  await tap('全选')
  stored = refused('该物料已下架')
  await wrapper.get('.van-stepper__plus').trigger('click')
  await tap('去下料')
  // The refused change is taken back from 6 to 5, and the order does not go on to its question.
  expect([quantity.element.value, feedback.modal]).toEqual(['5.00', null])

  let store = (_: unknown) => {}
  // Keeps the change pending, with its resolve function at hand for later.
  stored = new Promise((resolve) => (store = resolve))
  await wrapper.get('.van-stepper__plus').trigger('click')
  await tap('去下料')
  // The new quantity shows at once, but the order waits: no question is open while the server has
  // not answered.
  expect([quantity.element.value, feedback.modal]).toEqual(['6.00', null])
  // Set before the answer is released, so a cart loaded afterwards has the 6 as well.
  cart[0] = { ...SAND, quantity: 6 }
  store(ok())
  await flushPromises()
  expect(await answer(true)).toMatch(/^请再次确认所有物料的采购方式/)
  expect(getStorageJson('carData')).toMatchObject([{ materialId: 'sand', quantity: 6 }])
})

it('shows a single one of what the user nearly took out, and leaves the server’s cart alone', async () => {
  const { wrapper, sent } = await open([SAND])
  const quantity = wrapper.get<HTMLInputElement>('input[role=spinbutton]')
  // Zero would take the material out, which the page asks about once the field is left.
  await quantity.setValue('0')
  await quantity.trigger('blur')
  await flushPromises()
  expect(await answer(false)).toBe('确认删除该物料吗？')
  expect(quantity.element.value).toBe('1.00')
  // Saying no sends neither an update nor a deletion, so the server still has 5.
  expect(sent.filter(({ path }) => /cart\/(update|delete)/.test(path))).toEqual([])
  // The price follows the shown quantity: one sand at 6.8.
  expect(wrapper.text()).toContain('¥6.80')
})
