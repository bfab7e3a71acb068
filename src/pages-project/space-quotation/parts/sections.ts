import type { Component } from 'vue'
import type { QuotationScheme } from '@/api/quotation'
import { OTHER_FEE, type SchemeSpace } from '@/api/scheme'
import AddGift from './AddGift.vue'
import AddItems from './AddItems.vue'
import AddMaterial from './AddMaterial.vue'
import AddOther from './AddOther.vue'

/** What every section is given. Its component tells of each change with the event `update`. */
export interface SectionProps {
  schemeId: string
  /** The quotation is only looked at. */
  disabled: boolean
  spaceList: SchemeSpace[]
}

/** What the components of the sections expose. */
export interface SectionHandle {
  openAdd: () => unknown
}

/** A list that a quotation may hold besides its rooms; until it has a line, a button stands in its place. */
interface SchemeSection {
  name: string
  component: Component
  hasLines: (scheme: QuotationScheme) => boolean
}

/** In the order in which they, or their buttons, stand below the rooms. */
export const sections: SchemeSection[] = [
  {
    name: '个性化增项',
    component: AddItems,
    hasLines: ({ spaceList = [] }) => spaceList.some(({ hasAddWork }) => hasAddWork),
  },
  { name: '礼品', component: AddGift, hasLines: ({ giftList = [] }) => giftList.length > 0 },
  {
    name: '其他费用',
    component: AddOther,
    hasLines: ({ itemList = [] }) => itemList.some(({ type }) => type === OTHER_FEE),
  },
  { name: '选材', component: AddMaterial, hasLines: ({ materialList = [] }) => materialList.length > 0 },
]
