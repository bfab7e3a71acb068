/*
 * Runs the cart of a site against a fake server whose stock is a plain object, changed in place,
 * so that a test can compare it with what the pages show. Calling `useSiteCart` twice with the
 * same project stands for two open pages. Most of the tests turn on timing: changes are put in
 * without waiting, and then compared before and after the server has answered.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Material } from '@/api/material'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { useSiteCart } from './siteCart'

const [SAND, GLUE] = ['sand', 'glue'].map((id): Material => ({ id, name: id })) as [Material, Material]

/** A server with this in the cart, which may refuse changes, or act and then lose its answer. */
function serve(cart: Record<string, number>, { refuses = false, loses = false } = {}) {
  /** While it stands, answers wait for it. */
  const net = { wait: Promise.resolve() }
  const sent = fakeServer(async ({ path, data }) => {
    const { materialId = '', quantity } = data as { materialId?: string; quantity?: number }
    if (path.endsWith('/getByProjectId')) {
      // The lines are gathered before the wait, so an answer that is held back tells what was
      // there when it was asked for.
      const lines = Object.entries(cart).map(([id, amount]) => ({ materialCO: { id }, quantity: amount }))
      await net.wait
      return ok(lines)
    }
    await net.wait
    if (refuses) return refused('该物料已下架')
    // Adding comes without a quantity: it puts in 1, or leaves what is there already.
    if (path.endsWith('/deleteByProjectId')) delete cart[materialId]
    else cart[materialId] = quantity ?? cart[materialId] ?? 1
    // The cart has been changed by now; only the answer is lost.
    return loses ? new Error('offline') : ok()
  })
  const changes = () => sent.filter(({ path }) => !path.endsWith('/getByProjectId')).map(({ data }) => data.quantity)
  return { changes, net }
}

const shown = ({ items }: ReturnType<typeof useSiteCart>) =>
  Object.fromEntries(items.value.map(({ materialCO, quantity }) => [materialCO.id, quantity]))

it('shows each change at once, and sends the latest one for each material', async () => {
  const cart = { sand: 3 }
  const { changes } = serve(cart)
  const { quantityOf, count, put } = useSiteCart('7')
  await flushPromises()

  // None of these is awaited, so 4 and 5 are overtaken before they are sent, and only 6.5 reaches
  // the server.
  for (const quantity of [4, 5, 6.5]) void put(SAND, quantity)
  const last = put(GLUE, 2)
  // `quantityOf` goes by what was asked for, but `count` by what the server has told, which is
  // still 3.
  expect([quantityOf('sand'), quantityOf('glue'), count.value]).toEqual([6.5, 2, 3])
  expect(await last).toBe(true)
  expect(cart).toEqual({ sand: 6.5, glue: 2 })
  // What wasn't in the cart is put in first.
  expect(changes()).toEqual([6.5, undefined, 2])
  expect(count.value).toBe(8.5)

  // A quantity of 0 deletes the line, which leaves the 2 of glue.
  await put(SAND, 0)
  expect([quantityOf('sand'), count.value]).toEqual([0, 2])
})

it('shows on all pages of a site what one of them has asked for, before the server knows', async () => {
  const cart = { sand: 3 }
  const { net } = serve(cart)
  const picker = useSiteCart('7')
  await flushPromises()
  let arrive = () => {}
  net.wait = new Promise((resolve) => (arrive = resolve))
  // This reading starts before the changes, so its answer still says 3 of sand and must not undo
  // them.
  const before = picker.cart.refresh()
  void picker.put(SAND, 4)
  void picker.put(GLUE, 2)

  const basket = useSiteCart('7')
  // The second page has no answer of its own yet, and shows nothing until then.
  expect(basket.items.value).toEqual([])
  arrive()
  await before
  expect(shown(basket)).toEqual({ sand: 4, glue: 2 })
  void basket.put(SAND, 5)
  expect(picker.quantityOf('sand')).toBe(5)
  expect(await basket.settle()).toBe(true)
  expect(cart).toEqual({ sand: 5, glue: 2 })
  expect([shown(basket), picker.count.value]).toEqual([cart, 7])
  // Another site has its own cart, and a quantity not yet known is undefined rather than 0.
  expect(useSiteCart('8').quantityOf('sand')).toBeUndefined()
})

it.each([
  ['refuses a change', { refuses: true }, 3],
  ['has taken a change without an answer', { loses: true }, 4],
])('shows on all pages what the server has where it %s', async (_, faults, quantity) => {
  serve({ sand: 3 }, faults)
  const [picker, basket] = [useSiteCart('7'), useSiteCart('7')]
  await flushPromises()
  // `settle` is called while the change is under way, so it reports the same failure as `put`.
  const [stored, settled] = [picker.put(SAND, 4), basket.settle()]
  expect(await Promise.all([stored, settled])).toEqual([false, false])
  expect([picker.quantityOf('sand'), shown(basket)]).toEqual([quantity, { sand: quantity }])
})

it('takes a colleague’s quantity for its own when both put in the same', async () => {
  const cart: Record<string, number> = {}
  serve(cart)
  const { quantityOf, put } = useSiteCart('7')
  await flushPromises()
  cart.sand = 5
  // For a quantity of 1 adding is enough and no update follows. The colleague's 5 therefore stays,
  // and the reading afterwards replaces the 1 asked for.
  await put(SAND, 1)
  expect(quantityOf('sand')).toBe(5)
})
