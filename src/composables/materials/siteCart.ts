import { computed, shallowReactive, shallowRef } from 'vue'
import type { Material } from '@/api/material'
import {
  apiPickingCartAddByProjectId,
  apiPickingCartDeleteByProjectId,
  apiPickingCartGetByProjectId,
  apiPickingCartUpdateByProjectId,
  type PickingCartItem,
} from '@/api/pickingOrder'
import { addAmounts } from '@/core/money'
import { asList } from '@/core/reply'
import { onceASessionFor } from '@/core/session'
import { useLoad } from '../page/useLoad'
import { createWrites } from '../page/writes'

interface Wish {
  material: Material
  quantity: number
  /** The server has it, but hasn't told it back yet. */
  isStored?: boolean
}

const isKnown = (item: Partial<PickingCartItem>) => !!item.materialCO?.id

/** The cart of a site, the same for all pages: as the server has told it, and what the user has asked for since. */
const cartOf = onceASessionFor((projectId) => {
  const stored = shallowRef<PickingCartItem[]>([])
  const asked = shallowReactive(new Map<string, Wish>())
  const { write, settle } = createWrites()
  let reads = 0
  let newest = 0

  async function read() {
    const turn = ++reads
    const settled = [...asked.values()].filter(({ isStored }) => isStored)
    const reply = await apiPickingCartGetByProjectId({ projectId, searchKeyWord: '' })
    if (!reply.status) return reply
    // An answer may overtake that to an earlier question.
    if (turn > newest) {
      newest = turn
      stored.value = asList(reply.data).filter(isKnown)
      settled.forEach(forget)
    }
    return { ...reply, data: stored.value }
  }

  function forget(wish: Wish) {
    if (asked.get(wish.material.id) === wish) asked.delete(wish.material.id)
  }

  async function send({ material: { id: materialId }, quantity }: Wish, supplierId?: string) {
    const place = { projectId, materialId }
    if (!quantity) return apiPickingCartDeleteByProjectId(place)
    if (!stored.value.some(({ materialCO }) => materialCO.id === materialId)) {
      const added = await apiPickingCartAddByProjectId(place)
      if (!added.status || quantity === 1) return added
    }
    return apiPickingCartUpdateByProjectId({ ...place, quantity, supplierId })
  }

  /** Shown at once, by all pages. False if the server refuses or doesn't answer: then they show what it has. */
  function put(material: Material, quantity: number, supplierId?: string) {
    const wish: Wish = { material, quantity }
    asked.set(material.id, wish)
    return write(material.id, async () => {
      const reply = await send(wish, supplierId).catch(() => null)
      wish.isStored = !!reply?.status
      await read().catch(() => null)
      if (!wish.isStored) forget(wish)
      return reply
    })
  }

  return { stored, asked, read, put, settle }
})

/** The materials that wait to be ordered for a site. */
export function useSiteCart(projectId: string) {
  const { stored, asked, read, put, settle } = cartOf(projectId)
  const cart = useLoad(read)
  // What another page has learnt long ago doesn't count.
  const known = computed(() => (cart.data ? stored.value : []))
  const quantities = computed(
    () => new Map(known.value.map(({ materialCO, quantity = 0 }) => [materialCO.id, quantity])),
  )
  /** Nothing as long as it isn't known. */
  const quantityOf = (materialId: string) =>
    asked.get(materialId)?.quantity ?? quantities.value.get(materialId) ?? (cart.isKnown ? 0 : undefined)

  const items = computed(() => {
    if (!cart.data) return []
    const added = [...asked.values()].filter(({ material }) => !quantities.value.has(material.id))
    return [...known.value, ...added.map(({ material }): PickingCartItem => ({ materialCO: material }))]
      .map((item) => ({ ...item, quantity: quantityOf(item.materialCO.id) }))
      .filter(({ quantity }) => quantity)
  })

  return {
    cart,
    /** With what the user has asked for. */
    items,
    /** How much the server has in all. */
    count: computed(() => addAmounts([...quantities.value.values()])),
    quantityOf,
    put,
    settle,
  }
}
