import type { CustomerMaterial, PersonalizedType } from '@/api/selection'
import type { Amount } from '@/core/money'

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
