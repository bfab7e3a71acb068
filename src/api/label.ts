import { get, post } from './define'

/** A label of one of the company's kinds of labels. */
export interface LabelEntry {
  labelTypeId: string
  labelType: string
  labelValueId: string
  labelValue: string
}

/** A label that a record has. */
export interface LabelRelation extends LabelEntry {
  id: string
}

export interface LabelType {
  id: string
  name: string
  labelValueList?: { id: string; name: string; pid: string }[]
}

interface Labelled {
  businessType: 'quotation_scheme'
  businessId: string
}

export const apiLabelRelationList = get<LabelRelation[], Labelled>('/label/relation/list')
/** The list takes the place of the labels that the record has had. */
export const apiLabelRelationSave = post<unknown, Labelled & { labelList: LabelEntry[] }>('/label/relation/save')
export const apiLabelRelationDelete = post<unknown, { id: string }>('/label/relation/delete')

/** `name` searches the kinds, `valueName` the labels themselves. */
export const apiLabelLabelTypeList = get<
  LabelType[],
  { pid: string; type: string; name: string; valueName: string; status: boolean }
>('/label/labelTypeList')
