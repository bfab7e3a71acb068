/*
 * Translates the coded fields of a customer into text to display. Codes are looked up in
 * dictionaries that the caller has already loaded, as nothing is fetched here. Fields that join
 * several codes are split first, and room descriptions go through their own small format, which
 * can be read and written here.
 */
import type { Customer } from '@/api/customer'
import { splitCodes } from '@/core/format'
import { CUSTOMER_BRAND, CUSTOMER_SOURCE, type useAppStore } from '@/stores/appState'

export const SERVICE_NODE = 'root_erp_customer_service_node'
export const FOLLOW_STATUS = 'root_erp_follow_status'
export const CUSTOMER_STATUS = 'root_erp_customer_status'
export const CUSTOMER_DEMAND = 'root_erp_customer_demand'
export const OCCUPATION = 'root_erp_customer_occupation_type'
export const BUDGET = 'root_erp_customer_budget'
export const STYLES = 'root_erp_decoration_styles'
export const DECORATION_TYPE = 'root_erp_decoration_type'

/** The dictionaries behind the codes of a customer's file. */
export const CUSTOMER_DICTIONARIES = [
  SERVICE_NODE,
  FOLLOW_STATUS,
  CUSTOMER_STATUS,
  CUSTOMER_DEMAND,
  CUSTOMER_SOURCE,
  CUSTOMER_BRAND,
  OCCUPATION,
  BUDGET,
  STYLES,
  DECORATION_TYPE,
]

/**
 * The one source whose free-text notes are added to its name, as in 其他-朋友.
 */
export const SOURCE_WITH_NOTES = '200'
/**
 * The key order is also the order in which rooms are written and read out.
 */
export const ROOMS = { bedroom: '室', livingroom: '厅', restroom: '卫', kitchen: '厨', balcony: '阳台' }
export type RoomKind = keyof typeof ROOMS

type RoomCounts = Partial<Record<string, string | number>>

/**
 * "bedroom-3,kitchen" becomes { bedroom: '3', kitchen: undefined }: counts stay strings, a kind
 * without one is undefined, and of a repeated kind the last wins.
 */
export const roomCounts = (description?: string): RoomCounts =>
  Object.fromEntries(splitCodes(description).map((part) => part.split('-')))

/** The other way round; rooms that were never counted are written down as none. */
export const describeRooms = (counts: RoomCounts, kinds = Object.keys(ROOMS)) =>
  kinds.map((kind) => `${kind}-${counts[kind] || 0}`).join()

/** "bedroom-3,livingroom-2" reads 3室2厅0卫0厨0阳台. */
export function houseTypeName(description?: string, kinds = Object.keys(ROOMS) as RoomKind[]) {
  const counts = roomCounts(description)
  // Number serves as the test, so '0' and undefined both count as nothing; one real count is
  // enough to list every kind, the rest as 0.
  if (!Object.values(counts).some(Number)) return '暂无'
  return kinds.map((kind) => `${counts[kind] || 0}${ROOMS[kind]}`).join('')
}

type Dictionaries = Pick<ReturnType<typeof useAppStore>, 'decorDictMap' | 'getDictItemName'>

/** What a customer's file reads like, from the dictionaries that are loaded. */
export function customerLabels(customer: Customer, dictionaries: Dictionaries) {
  // The default covers only a missing status; 0 is a real code and must reach the lookup as "0".
  const { customerSource, customerSourceNotes, followupStatus = '', decorationStyles, customerBudget } = customer
  const nameOf = (type: string, code?: string) => dictionaries.getDictItemName(type, code)
  // A code without a name yields an empty array, which flatMap drops, so no gaps appear in the
  // list.
  const namesOf = (type: string, codes?: string) => splitCodes(codes).flatMap((code) => nameOf(type, code) || [])
  // Either the notes or a falsy value, which the filter below removes together with its dash.
  const notes = customerSource === SOURCE_WITH_NOTES && customerSourceNotes
  const styles = splitCodes(decorationStyles)
  // Styles are picked by walking the dictionary, so they come in its order and not the customer's:
  // "cream,modern" reads 现代,奶油风. A dictionary that isn't loaded gives an empty text.
  return {
    serviceNodeName: nameOf(SERVICE_NODE, customer.serviceNode),
    customerStatusName: nameOf(CUSTOMER_STATUS, customer.customerStatus),
    followStatusName: nameOf(FOLLOW_STATUS, String(followupStatus)) || '无',
    customerDemandList: namesOf(CUSTOMER_DEMAND, customer.customerDemand),
    customerSourceName: [nameOf(CUSTOMER_SOURCE, customerSource), notes].filter(Boolean).join('-'),
    brandCategoryList: namesOf(CUSTOMER_BRAND, customer.brandCategorys),
    customerOccupationName: nameOf(OCCUPATION, customer.customerOccupation),
    customerBudgetName: nameOf(BUDGET, splitCodes(customerBudget).at(-1)),
    decorationStylesName: (dictionaries.decorDictMap?.[STYLES] ?? [])
      .flatMap(({ label, value }) => (styles.includes(value) ? label : []))
      .join(),
    decorationTypeName: nameOf(DECORATION_TYPE, customer.decorationType),
    houseTypeName: houseTypeName(customer.houseTypeDescription),
  }
}
