/*
 * Declares the filters of the customer list as plain data, which useCustomerList hands to
 * useListPage. An entry pairs a key and a label with the source of its choices: a dictionary, an
 * enum, a picker, a range of days or a loader.
 */
import { apiCustomerTagEnabledList } from '@/api/customer'
import type { FilterGroup } from '@/composables/lists/useFilters'
import { CUSTOMER_DEMAND, CUSTOMER_STATUS, FOLLOW_STATUS, SERVICE_NODE } from '@/composables/record/customerLabels'
import { dataOf } from '@/core/reply'
import { CUSTOMER_SOURCE } from '@/stores/appState'

/**
 * Returns a fresh object on every call, so that an entry can spread it and add flags of its own,
 * as customerStatusList does.
 */
const several = (key: string, label: string, dict: string): FilterGroup => ({
  key,
  label,
  multiple: true,
  source: { dict },
})

/**
 * A reply without data gives an empty list of choices instead of failing in map.
 */
async function loadTags() {
  const tags = await dataOf(apiCustomerTagEnabledList())
  return (tags ?? []).map(({ id, name }) => ({ label: name, value: id }))
}

export const customerFilters: FilterGroup[] = [
  { ...several('customerStatusList', '客户状态', CUSTOMER_STATUS), onlyOptional: true },
  several('customerDemandList', '意向需求', CUSTOMER_DEMAND),
  several('followStatusList', '跟进状态', FOLLOW_STATUS),
  several('nextFollowupDt', '下次跟进时间', 'root_erp_next_FollowupDt'),
  {
    key: 'nextFollowupDays',
    label: '下次跟进日期',
    source: { days: ['nextFollowupDtStart', 'nextFollowupDtEnd'], exact: true },
  },
  several('serviceNodeList', '服务节点', SERVICE_NODE),
  { key: 'tagIds', label: '客户标签', multiple: true, source: { load: loadTags } },
  { key: 'isReceiptCompleted', label: '收款结清状态', source: { dict: 'root_erp_customer_settle_status' } },
  { key: 'salesmanId', label: '导购', source: { pick: 'people' } },
  { key: 'shopIdList', label: '客户归属门店', multiple: true, source: { pick: 'departments' } },
  {
    key: 'customerDisplayScope',
    label: '客户展示范围',
    source: { enum: 'DisplayScopeEnum' },
    initial: 'MY_SERVE_ONLY',
    // True for 'myServe' alone, which is also the tableType that the preset in useCustomerList
    // carries.
    visibleWhen: ({ tableType }) => tableType === 'myServe',
    widens: true,
    fleeting: true,
  },
  several('materialSelectStatusList', '选材状态', 'root_erp_material_select_status'),
  several('materialOrderStatusList', '主材下单状态', 'root_erp_material_order_status'),
  several('customerSourceList', '客户来源', CUSTOMER_SOURCE),
  { key: 'createTime', label: '建档时间', source: { days: ['createTimeStart', 'createTimeEnd'] } },
]
