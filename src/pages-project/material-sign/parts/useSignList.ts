import { watch } from 'vue'
import type { PickingOrderQuery } from '@/api/pickingOrder'
import type { SaleOrderQuery } from '@/api/saleOrder'
import type { FilterGroup } from '@/composables/lists/useFilters'
import { useListPage } from '@/composables/lists/useListPage'
import type { usePagedList } from '@/composables/lists/usePagedList'
import { PURCHASE_METHODS } from '@/composables/materials/materialLines'
import { DELIVERED } from '@/composables/materials/orderStates'
import { loadSuppliers } from '@/composables/materials/suppliers'
import type { AppEvents } from '@/composables/page/appEvents'
import { usePage } from '@/composables/page/usePage'
import { dataOf } from '@/core/reply'
import { useAppStore } from '@/stores/appState'

const DAY_MS = 86_400_000
export const ORDER_STATES = 'root_erp_picking_order_status'

export interface SignListProps {
  /** The user's data scope. */
  scope: string
  /** Only the list in sight is loaded anew. */
  isShown: boolean
}

async function suppliers() {
  const page = await dataOf(loadSuppliers())
  return (page?.records ?? []).map(({ id, supplierName }) => ({ label: supplierName, value: id }))
}

async function states() {
  const known = await useAppStore().getDecorDictMap([ORDER_STATES])
  return (known?.[ORDER_STATES] ?? [])
    .filter(({ value }) => DELIVERED.includes(Number(value)))
    .map(({ label, value }) => ({ label, value }))
}

interface SignListOptions<Row, Query> {
  fetch: Parameters<typeof usePagedList<Row, Query & object>>[0]['fetch']
  /** Whose orders are shown, when the page belongs to a site. */
  owner: Partial<Query>
  searchField: 'searchKeyWord' | 'searchKeyword'
  stateLabel: string
  /** The days on which orders were made, and the fields that narrow them. */
  dayLabel: string
  days: [start: keyof Query & string, end: keyof Query & string]
  /** The event that tells of a change. */
  changed: keyof AppEvents
}

/** Orders of one kind that are on their way or have come, with all by which they are found. */
export function useSignList<Row, Query extends PickingOrderQuery | SaleOrderQuery>(
  props: SignListProps,
  { fetch, owner, searchField, stateLabel, dayLabel, days, changed }: SignListOptions<Row, Query>,
) {
  const { statusList } = usePage().query
  const [, end] = days
  const filters: FilterGroup[] = [
    { key: 'supplierId', label: '供应商', source: { load: suppliers } },
    { key: 'purchaseMethods', label: '采购方式', source: { enum: PURCHASE_METHODS } },
    { key: 'statusList', label: stateLabel, multiple: true, source: { load: states } },
    { key: 'days', label: dayLabel, source: { days, exact: true } },
  ]
  const page = useListPage<Row, Query>({
    // The service takes the end of the last day for the first moment of the next.
    fetch: (request) => fetch({ ...request, ...(request[end] && { [end]: Number(request[end]) + DAY_MS }) }),
    query: () => ({ ...owner, signFor: true, tableType: props.scope }),
    search: { field: searchField, hint: '客户姓名/客户电话/项目名称' },
    filters,
    preset: statusList ? { statusList } : undefined,
    refreshOn: [changed],
  })

  watch(
    () => [props.isShown, props.scope],
    ([isShown]) => {
      if (isShown) void page.list.reload()
      // As one that was never asked for, it isn't renewed when the user comes back.
      else page.list.state = ''
    },
  )

  return page
}
