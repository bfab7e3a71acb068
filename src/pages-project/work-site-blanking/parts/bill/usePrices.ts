/*
 * Turns the lines of a bill into one request for a price preview and offers lookups into its
 * answer, by material and by category. The request is built from the bill that the callback
 * returns, and `useAnswer` holds the reply that both lookups read. Until there is a reply, they
 * give undefined.
 */
import { computed } from 'vue'
import { apiPickingOrderMaterialPricePreview } from '@/api/pickingOrder'
import type { PickingBill } from '@/composables/documents/pickingBill'
import { seesPrices, yuan } from '@/composables/materials/materialLines'
import type { PickingLine } from '@/composables/materials/pickingLines'
import { useAnswer } from '@/composables/page/useAnswer'

const pricedLine = ({ materialCategory, materialCategoryId, materialId, quantity }: PickingLine) => ({
  ...{ materialCategory, materialCategoryId },
  ...{ materialId, quantity },
})

/** What an order's materials would cost today, and what that means for each category; for those who may see prices. */
export function usePrices(bill: () => PickingBill, isNeeded: (line: PickingLine) => boolean = () => true) {
  const seesCosts = seesPrices()
  const preview = useAnswer(
    () => {
      const { id, projectId, lines } = bill()
      const list = lines.map(pricedLine)
      const type = 'THIS_ADD_PRICE_PREVIEW' as const
      const asked = { projectId, pickingOrderId: id, pickingOrderMaterialPricePreviewType: type }
      // False, instead of a request, if prices may not be seen or no line needs one. A single line
      // that does is enough, and then all the lines are sent.
      return seesCosts && lines.some(isNeeded) && { ...asked, materialPricePreviewList: list }
    },
    apiPickingOrderMaterialPricePreview,
    { about: ({ pickingOrderId }) => pickingOrderId },
  )
  // Without an answer this is an empty map; if a material is listed twice, its last price counts.
  const prices = computed(
    () => new Map(preview.data?.materialList?.map(({ materialId, previewPrice }) => [materialId, previewPrice])),
  )
  // Asks with `has`, so that a material listed without a price still goes through `yuan`, while an
  // unlisted one gives undefined.
  const priceOf = ({ materialId = '' }: PickingLine) =>
    prices.value.has(materialId) ? yuan(prices.value.get(materialId)) : undefined
  const costOf = ({ materialCategoryId }: PickingLine) =>
    preview.data?.materialPricePreviewList?.find((cost) => cost.materialCategoryId === materialCategoryId)
  return { priceOf, costOf }
}
