import { computed, reactive } from 'vue'
import {
  apiPickingCartAddByProjectId,
  apiPickingCartDeleteByProjectId,
  apiPickingCartGetByProjectId,
  apiPickingCartUpdateByProjectId,
  type PickingCartItem,
} from '@/api/pickingOrder'
import { addAmounts } from '@/core/money'
import { asList } from '@/core/reply'
import { useLoad } from '../page/useLoad'

const isKnown = (item: Partial<PickingCartItem>) => !!item.materialCO?.id

/** The materials that wait to be ordered for a site, as the server keeps them. */
export function useSiteCart(projectId: string) {
  const cart = useLoad(async () => {
    const reply = await apiPickingCartGetByProjectId({ projectId, searchKeyWord: '' })
    return reply.status ? { ...reply, data: asList(reply.data).filter(isKnown) } : reply
  })
  const quantities = computed(
    () => new Map(cart.data?.map(({ materialCO, quantity = 0 }) => [materialCO.id, quantity])),
  )
  /** What the user has just asked for, shown until the server has answered. */
  const asked = reactive(new Map<string, number>())
  let last: Promise<unknown> = Promise.resolve()

  async function send(materialId: string, quantity: number, supplierId?: string) {
    const place = { projectId, materialId }
    if (!quantity) return apiPickingCartDeleteByProjectId(place)
    if (!quantities.value.has(materialId)) {
      const added = await apiPickingCartAddByProjectId(place)
      if (!added.status || quantity === 1) return added
    }
    return apiPickingCartUpdateByProjectId({ ...place, quantity, supplierId })
  }

  /** Changes reach the server one after the other; of several for one material the latest counts. False if it refuses. */
  function put(materialId: string, quantity: number, supplierId?: string) {
    asked.set(materialId, quantity)
    const isLatest = () => asked.get(materialId) === quantity
    const turn = last.then(async () => {
      if (!isLatest()) return true
      const reply = await send(materialId, quantity, supplierId).catch(() => null)
      await cart.load()
      if (isLatest()) asked.delete(materialId)
      return !!reply?.status
    })
    last = turn
    return turn
  }

  return {
    cart,
    count: computed(() => addAmounts([...quantities.value.values()])),
    quantityOf: (materialId: string) => asked.get(materialId) ?? quantities.value.get(materialId) ?? 0,
    put,
    /** Shows another quantity than the server has, until the user changes it again. */
    show: (materialId: string, quantity: number) => void asked.set(materialId, quantity),
  }
}
