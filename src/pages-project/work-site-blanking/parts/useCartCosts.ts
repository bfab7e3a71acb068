/*
 * Asks the server for the prices of a cart and for the customer's cost scheme, and combines them
 * into a summary. The arguments are getters, so the questions follow the cart as it changes. The
 * cost information is asked for last, as its question is built from the scheme and the category
 * figures of the price preview.
 */
import { computed, reactive } from 'vue'
import { apiCostSchemeGetByCustomerId } from '@/api/contract'
import { apiPickingOrderMaterialPricePreview, apiReqfundPickingOrderCostInfo } from '@/api/pickingOrder'
import { costQuery, summarize } from '@/composables/materials/pickingCost'
import { useAnswer } from '@/composables/page/useAnswer'
import { useFresh } from '@/composables/page/useFresh'
import { addAmounts } from '@/core/money'
import { asList } from '@/core/reply'
import type { CartLine } from './cartLines'

interface Cart {
  projectId: string
  customerId: () => string | undefined
  lines: () => CartLine[]
  ticked: () => CartLine[]
}

/** What the materials in a cart cost, beside what is meant for the site. */
export function useCartCosts({ projectId, customerId, lines, ticked }: Cart) {
  // Covers all lines, ticked or not, and there is no question while the cart is empty.
  const preview = useAnswer(
    () =>
      lines().length > 0 && {
        projectId,
        materialPricePreviewList: lines().map(({ materialCategory, materialCategoryId, materialId, quantity }) => {
          return { materialCategory, materialCategoryId, materialId, quantity }
        }),
      },
    apiPickingOrderMaterialPricePreview,
    { about: () => projectId },
  )
  const prices = computed(
    () => new Map(asList(preview.data?.materialList).map(({ materialId, previewPrice }) => [materialId, previewPrice])),
  )
  // Prices are stored by materialId but looked up by the line's id, so the two must be equal. A
  // material without a price gives undefined.
  const priceOf = ({ id }: CartLine) => prices.value.get(id)
  // Adds up the ticked lines alone, unlike the category subtotals of the preview.
  const total = computed(() => addAmounts(ticked().map(priceOf)))

  const scheme = useAnswer(customerId, (id) => apiCostSchemeGetByCustomerId({ customerId: id }))
  const isControlled = computed(() => !!scheme.data?.controlMethod)
  // No question without a control method. Until the preview has answered, the query is built with
  // an empty list of categories.
  const info = useAnswer(
    () =>
      !!scheme.data?.controlMethod && {
        ...costQuery(customerId()!, scheme.data, preview.data?.materialPricePreviewList ?? []),
        summaryAllType: true as const,
      },
    apiReqfundPickingOrderCostInfo,
    { about: () => projectId },
  )
  // What has been ordered is spent.
  useFresh(info)

  return reactive({
    priceOf,
    total,
    /** The server could not tell the prices. */
    areUnknown: computed(() => preview.state === 'error'),
    /** Where all costs are controlled together, categories have no budgets of their own. */
    isControlled,
    costOf: (categoryId?: string) =>
      preview.data?.materialPricePreviewList?.find(({ materialCategoryId }) => materialCategoryId === categoryId),
    summary: computed(
      () =>
        isControlled.value &&
        info.data &&
        summarize(info.data, { ...preview.data, totalAmount: total.value }, scheme.data!),
    ),
    // Starts both requests together and leaves the scheme as it is.
    reload: () => Promise.all([preview.load(), info.load()]),
  })
}
