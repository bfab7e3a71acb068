import type { MaterialAttributes, MaterialFilter } from '@/api/material'
import type { KitOption } from '@/core/kit'

export type MaterialFilterValues = Required<MaterialFilter>
/** What the embedding page tells of the values in its own buttons; a value that is not on offer any more has no label. */
export type MaterialFilterLabels = Partial<MaterialFilterValues>

export const NO_FILTER: MaterialFilterValues = {
  type: '',
  categoryId: '',
  materialCategory: '',
  brand: '',
  spec: '',
  no: '',
  model: '',
  isGift: '',
  purchaseMethods: '',
  supplierName: '',
  material: '',
  producer: '',
  unit: '',
  color: '',
}

/** Sections that are there only when the user asks for them. */
export const EXTRA_TITLES = { material: '材质', producer: '产地', unit: '单位', color: '颜色' }
export type ExtraField = keyof typeof EXTRA_TITLES

/** Belong to a category: another one has others. */
export const OF_CATEGORY = { spec: '', color: '', producer: '', material: '', brand: '' }

const asOptions = (texts: string[] = []) => texts.map((text) => ({ label: text, value: text }))

export const attributeOptions = (attributes: MaterialAttributes = {}) => ({
  spec: asOptions(attributes.specList),
  color: asOptions(attributes.colorList),
  producer: asOptions(attributes.producerList),
  material: asOptions(attributes.materialList),
  brand: asOptions(attributes.brandList),
})

export type FilterOptions = Partial<Record<keyof MaterialFilterValues, KitOption<string>[]>>

export function labelsOf(values: MaterialFilterValues, options: FilterOptions): MaterialFilterLabels {
  const labels = Object.entries(values).map(([field, value]) => {
    const offered = options[field as keyof MaterialFilterValues]
    return [field, value && offered?.length ? offered.find((option) => option.value === value)?.label : value]
  })
  return Object.fromEntries(labels.filter(([, label]) => label !== undefined))
}
