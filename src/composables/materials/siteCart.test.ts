import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import { useSiteCart } from './siteCart'

/** A server with this in the cart, which may refuse changes. */
function serve(cart: Record<string, number>, { refuses = false } = {}) {
  const sent = fakeServer(({ path, data }) => {
    const { materialId = '', quantity } = data as { materialId?: string; quantity?: number }
    if (path.endsWith('/getByProjectId')) {
      return ok(Object.entries(cart).map(([id, amount]) => ({ materialCO: { id }, quantity: amount })))
    }
    if (refuses) return refused('该物料已下架')
    if (path.endsWith('/deleteByProjectId')) delete cart[materialId]
    else cart[materialId] = quantity ?? cart[materialId] ?? 1
    return ok()
  })
  return () => sent.filter(({ path }) => !path.endsWith('/getByProjectId')).map(({ data }) => data.quantity)
}

it('shows each change at once, and sends the latest one for each material', async () => {
  const cart = { sand: 3 }
  const changes = serve(cart)
  const { quantityOf, count, put } = useSiteCart('7')
  await flushPromises()

  for (const quantity of [4, 5, 6.5]) void put('sand', quantity)
  const last = put('glue', 2)
  expect([quantityOf('sand'), quantityOf('glue'), count.value]).toEqual([6.5, 2, 3])
  expect(await last).toBe(true)
  expect(cart).toEqual({ sand: 6.5, glue: 2 })
  // What wasn't in the cart is put in first.
  expect(changes()).toEqual([6.5, undefined, 2])
  expect(count.value).toBe(8.5)

  await put('sand', 0)
  expect([quantityOf('sand'), count.value]).toEqual([0, 2])
})

it('goes back to what the server has when it refuses', async () => {
  serve({ sand: 3 }, { refuses: true })
  const { quantityOf, put } = useSiteCart('7')
  await flushPromises()
  expect(await put('sand', 0)).toBe(false)
  expect(quantityOf('sand')).toBe(3)
})

it('takes a colleague’s quantity for its own when both put in the same', async () => {
  const cart: Record<string, number> = {}
  serve(cart)
  const { quantityOf, put } = useSiteCart('7')
  await flushPromises()
  cart.sand = 5
  await put('sand', 1)
  expect(quantityOf('sand')).toBe(5)
})
