import { computed, reactive, ref, shallowRef, watch } from 'vue'
import {
  apiCustomerMaterialOrderPage,
  apiCustomerMaterialOrderUpdate,
  apiCustomerMaterialOrderUpdateRemark,
  apiSaleOrderGetExcess,
  type CustomerMaterialOrderItem,
  type ExcessQuery,
} from '@/api/saleOrder'
import { groupByCategory } from '@/composables/materials/materialLines'
import { isSorted } from '@/composables/documents/saleOrder'
import { EXCESS_UNKNOWN, isBeyondLimit, loadCostControl, type CostControl } from '@/composables/materials/costLimit'
import { changeMethod, FROM_STORE } from '@/composables/materials/orderLines'
import { DELIVERED, IN_APPROVAL, REFUSED, SALE_PLACED } from '@/composables/materials/orderStates'
import { useSelection } from '@/composables/lists/useSelection'
import { useLoad } from '@/composables/page/useLoad'
import { createWrites } from '@/composables/page/writes'
import { showToast } from '@/core/feedback'
import { addAmounts, amountOf } from '@/core/money'
import { onceASessionFor } from '@/core/session'

/** While its order has one of these states, a material cannot be ordered again. */
const ORDERED = [SALE_PLACED, IN_APPROVAL, REFUSED, ...DELIVERED]
const MOST_ROWS = 500
const REMARK_LENGTH = 100
const LOCKED_TEXT = '订单状态为已下单或者物料状态为禁用的材料不可下单，请重新添加选材再下单'

export type Orderable = CustomerMaterialOrderItem
export interface OrderableCategoryGroup {
  name: string
  lines: Orderable[]
}

const isWithdrawn = ({ materialStatus }: Orderable) => materialStatus === 'DISABLED'
export const isLocked = (row: Orderable) => isWithdrawn(row) || ORDERED.includes(Number(row.orderStatus))
const isPlaced = ({ orderStatus }: Orderable) => Number(orderStatus) === SALE_PLACED
export const isCategoryLocked = ({ lines }: OrderableCategoryGroup) =>
  lines.every((row) => isPlaced(row) || isWithdrawn(row))

/** What is changed about a customer's materials, whichever page does it. */
const writesFor = onceASessionFor(createWrites)

/** As it is ordered unless the user changes something. */
function withDefaults(row: Orderable) {
  changeMethod(row, row.purchaseMethods || FROM_STORE)
  row.materialQty ||= 1
  return row
}

/** The materials that were selected for a customer: what can be ordered, what of it is chosen, and what that costs. */
export function useOrderableMaterials(customerId: string, { isPicker }: { isPicker: boolean }) {
  const words = ref('')
  /** Null as long as it isn't known. */
  const control = shallowRef<CostControl | null>(null)
  const selection = useSelection<Orderable>()
  const ticked = reactive(new Set<string>())
  /** The remarks as the server knows them. */
  const remarks = new Map<string, string | undefined>()
  const { write, settle: settleWrites } = writesFor(customerId)

  async function loadControl() {
    control.value = await loadCostControl(customerId)
  }

  /** How far materials go beyond the cost control; null when that could not be learnt, which the user then knows. */
  async function checkExcess(
    rows: Orderable[],
    type: ExcessQuery['saleOrderCheckExcessTypeEnum'] = 'THIS_ADD_CHECK_EXCESS_TYPE_ENUM',
  ) {
    if (!rows.length) return []
    const materialIdList = rows.map(({ materialId, materialQty }) => ({ materialId, materialQty }))
    const query = { customerId, materialIdList, saleOrderCheckExcessTypeEnum: type }
    const reply = await apiSaleOrderGetExcess(query).catch(() => null)
    if (!reply?.status) {
      if (reply) showToast(`获取超限数量失败:${reply.message}`)
      return null
    }
    const results = reply.data ?? []
    const byMaterial = new Map(results.toReversed().map((result) => [result.materialId, result]))
    for (const [index, row] of rows.entries()) {
      const found = byMaterial.get(row.materialId ?? '')
      // Meanwhile the user may have asked for another quantity.
      const isCurrent = row.materialQty === materialIdList[index]!.materialQty
      if (found && isCurrent) row.excessQuantity = Number(found.excessQuantity ?? 0)
    }
    const [total, ...others] = control.value?.isByHand ? control.value.summary : []
    if (control.value && total && results[0] && type === 'THIS_ADD_CHECK_EXCESS_TYPE_ENUM') {
      const overAmount = Number(results[0].excessAmount ?? 0)
      control.value = { ...control.value, summary: [{ ...total, overAmount }, ...others] }
    }
    return results
  }

  /** What of the chosen materials needs a yes; null when that could not be learnt, which the user then knows. */
  async function findBeyond() {
    // What arrives after the order is refused.
    await settleWrites()
    if (!control.value) await loadControl()
    const known = control.value
    if (!known) showToast(EXCESS_UNKNOWN)
    const results = known && (await checkExcess(selection.chosen))
    return results && results.filter((result) => isBeyondLimit(result, known))
  }

  const list = useLoad<Orderable[]>(async () => {
    await settleWrites()
    const query = { customerId, searchKeyword: words.value, pageNo: 1, pageSize: MOST_ROWS }
    const open = { orderDescs: [] as [], space: '' as const, materialCategory: '' as const, brand: '' as const }
    const [reply] = await Promise.all([apiCustomerMaterialOrderPage({ ...query, ...open }), loadControl()])
    if (!reply.status) return { ...reply, data: [] }
    const rows = reactive((reply.data?.records ?? []).map(withDefaults))
    for (const { id, remark } of rows) remarks.set(id, remark)
    const [locked, free] = [rows.filter(isLocked), rows.filter((row) => !isLocked(row))]
    await Promise.all([checkExcess(locked, 'SALE_ORDER_CHECK_EXCESS_TYPE_ENUM'), checkExcess(free)])
    return { ...reply, data: isPicker ? free : [...locked, ...free] }
  })

  /** What was chosen before stays so, as the user has changed it; a search only hides the others. */
  watch(
    () => list.data,
    (rows = []) => {
      const known = new Map(rows.map((row) => [row.id, row]))
      selection.chosen = selection.chosen.flatMap((before) => {
        const now = known.get(before.id)
        if (!now) return words.value ? before : []
        if (isLocked(now)) return []
        const { materialQty, purchaseMethods, supplierId, supplierName } = before
        return Object.assign(now, { materialQty, purchaseMethods, supplierId, supplierName })
      })
      groups.value.forEach(settle)
    },
  )

  /** Unsorted ones stand last. */
  const groups = computed((): OrderableCategoryGroup[] => {
    const all = groupByCategory(list.data ?? [])
    return [...all.filter(isSorted), ...all.filter((group) => !isSorted(group))]
  })

  const chosenOf = ({ lines }: OrderableCategoryGroup) => lines.filter(selection.has)

  /** A category is ticked once all that was not placed is chosen. */
  function settle(group: OrderableCategoryGroup) {
    const open = group.lines.filter((row) => !isPlaced(row))
    if (open.length && open.length === chosenOf(group).length) ticked.add(group.name)
    else ticked.delete(group.name)
  }

  function choose(row: Orderable, isWanted: boolean) {
    if (selection.has(row) !== isWanted) selection.toggle(row)
  }

  async function afterChoice() {
    if (!selection.chosen.length && control.value?.isByHand) void loadControl()
    await checkExcess(selection.chosen)
  }

  function toggle(row: Orderable) {
    if (isLocked(row)) return showToast(LOCKED_TEXT)
    choose(row, !selection.has(row))
    settle(groups.value.find(({ lines }) => lines.includes(row))!)
    return afterChoice()
  }

  function toggleCategory(group: OrderableCategoryGroup) {
    if (isCategoryLocked(group)) return showToast(LOCKED_TEXT)
    const isWanted = !ticked.delete(group.name)
    if (isWanted) ticked.add(group.name)
    for (const row of group.lines) if (!isLocked(row)) choose(row, isWanted)
    return afterChoice()
  }

  /** Who asks for a quantity wants the material. */
  function setQuantity(row: Orderable, materialQty: number) {
    row.materialQty = materialQty
    choose(row, true)
    settle(groups.value.find(({ lines }) => lines.includes(row))!)
    void write(`quantity ${row.id}`, () => apiCustomerMaterialOrderUpdate({ id: row.id, materialQty }))
    void checkExcess([row])
  }

  function saveRemark(row: Orderable) {
    const remark = (row.remark = row.remark?.slice(0, REMARK_LENGTH) ?? '')
    return write(`remark ${row.id}`, async () => {
      const reply = await apiCustomerMaterialOrderUpdateRemark({ id: row.id, remark }).catch(() => null)
      if (reply?.status) remarks.set(row.id, remark)
      else if (reply) showToast(`修改备注失败:${reply.message}`)
      // Meanwhile the user may have written another.
      if (row.remark === remark) row.remark = remarks.get(row.id)
      return reply
    })
  }

  /** What the cost control allows of a category, and how far it has been passed with what is chosen. */
  function figuresOf(group: OrderableCategoryGroup) {
    const limits = control.value?.summary.find(({ categoryName }) => categoryName === group.name)
    const { totalAmount = 0, totalCount = 0, overAmount = 0, overCount = 0, remark = '' } = limits ?? {}
    const rows = chosenOf(group)
    const costs = rows.map(({ materialQty, costPrice }) => amountOf(materialQty).times(amountOf(costPrice)).toNumber())
    return {
      totalAmount,
      totalCount,
      excessAmount: Math.max(addAmounts([overAmount, ...costs]), 0),
      excessCount: Math.max(addAmounts([overCount, ...rows.map(({ materialQty }) => materialQty)]), 0),
      remark,
    }
  }

  return reactive({
    words,
    list,
    control,
    selection,
    ticked,
    groups,
    waiting: computed(() => (list.data ?? []).filter((row) => !isLocked(row)).length),
    toggle,
    toggleCategory,
    setQuantity,
    saveRemark,
    checkExcess,
    findBeyond,
    figuresOf,
  })
}
