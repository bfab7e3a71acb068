import { apiSignatureGetSignature } from '@/api/file'
import {
  apiCustomerMaterialList,
  type CustomerMaterial,
  type PersonalizedType,
  type SelectionQuery,
} from '@/api/selection'
import { apiTenantSwitchConfigEnabled } from '@/api/tenant'
import { envConfig } from '@/core/config'
import type { Amount } from '@/core/money'
import type { ApiResponse } from '@/core/rest'

/** The two parts of what an owner selects. */
export const selectionGroups: { name: string; value: PersonalizedType }[] = [
  { name: '主材个性化', value: 'MATERIAL_PERSONALIZED' },
  { name: '主材套餐内', value: 'MATERIAL_PACKAGE' },
]

export const spacesIn = (spaces: CustomerMaterial[], group: PersonalizedType) =>
  spaces.filter(({ personalizedType }) => personalizedType === group)

/** What an upgrade costs on top, where that is told: some companies always do. */
export function makeUpPriceOf(price: Amount, told: { isAlwaysTold?: boolean; isUpgrade: boolean }) {
  const isKnown = !!price || price === 0
  return told.isAlwaysTold || (told.isUpgrade && isKnown) ? (price ?? 0) : undefined
}

/** On the card with which a selection is passed on to its owner. */
export const selectionCover = `${envConfig.ossUrl}/VELK/images/project/selection_share_cover.jpg`

/** Whether the company has owners sign what they have selected. */
export const signsSelections = () =>
  apiTenantSwitchConfigEnabled({ switchType: 'CUSTOMER_MATERIAL_DETAIL_CUSTOMER_SIGNATURE' })

/** The owner's below the final list. */
export const selectionSignature = (customerId: string) =>
  apiSignatureGetSignature({ businessId: customerId, businessType: 'CUSTOMER_SIGNATURE_MATERIAL' })

/** Loads a selection; an answer that says nothing new leaves what is drawn, with its folds, as it is. */
export function selectionLoader(query: () => SelectionQuery) {
  let known: string | undefined
  let spaces: CustomerMaterial[] = []
  return async (): Promise<ApiResponse<CustomerMaterial[]>> => {
    const reply = await apiCustomerMaterialList(query())
    if (!reply.status) return reply
    const told = JSON.stringify(reply.data)
    if (told !== known) spaces = Array.isArray(reply.data) ? reply.data : []
    known = told
    return { ...reply, data: spaces }
  }
}
