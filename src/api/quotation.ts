import { get, post } from './define'

export const apiCustomerQuotationList = get<unknown, { customerId: string }>('/customer/quotation/list')
export const apiCustomerQuotationSave = post('/customer/quotation/save')
export const apiCustomerQuotationUpdate = post('/customer/quotation/update')

export const apiQuotationSchemeList = get<unknown, { customerId: string }>('/quotation/scheme/list')
export const apiQuotationSchemeNewAmount = get<number | null, string>('/quotation/scheme/newAmount', {
  wrap: 'customerId',
})
/** Whether the customer has the whole home done, its fitting-out or a part. */
export const apiQuotationSchemeGetRequirementType = get<
  'overall' | 'decoration' | 'part' | null,
  { customerId: string }
>('/quotation/scheme/getRequirementType')
export const apiQuotationSchemeSelectFinalProjectTemplate = get('/quotation/scheme/selectFinalProjectTemplate')
export const apiQuotationSchemeGetFinalScheme = get<unknown, { customerId: string }>('/quotation/scheme/getFinalScheme')
export const apiQuotationSchemeInit = post('/quotation/scheme/init')
export const apiQuotationSchemeUpdateHouseType = post('/quotation/scheme/updateHouseType')
export const apiQuotationSchemeInfo = get('/quotation/scheme/info')
export const apiQuotationSchemeSpaceUpdate = post('/quotation/scheme/space/update')
export const apiQuotationSchemeWorkInfo = get('/quotation/scheme/work/info')
export const apiQuotationWorkMaterialList = post('/quotation/work/materialList')
export const apiQuotationTemplateInfo = get<unknown, { id: string }>('/quotation/template/info')
