import type { CustomerDemandItem } from '@/core/demand/questions'
import type { DemandSpacePanel } from '@/core/demand/rooms'
import type { Customer } from './customer'
import { post, read } from './define'
import type { RequirementType } from './quotation'

/** What the customer wants done, and where the house stands. */
export interface CustomerDemand extends Pick<
  Customer,
  | 'address'
  | 'addressLng'
  | 'addressLat'
  | 'region'
  | 'regionName'
  | 'houseProjectName'
  | 'houseNum'
  | 'houseArea'
  | 'houseTypeDescription'
  | 'tagIds'
> {
  customerId: string
  /** Empty until the questionnaire has been filled in. */
  requirementType?: RequirementType | ''
  /** The template from which the building time is estimated. */
  projectTemplateId?: string
  quotationSchemeId?: string
  quotationSchemeName?: string
  customerDemandList?: CustomerDemandItem[]
}

export interface CustomerDemandRequest extends Omit<CustomerDemand, 'customerDemandList' | 'tagIds'> {
  tagIds: string[]
  createCustomerDemandList: CustomerDemandItem[]
  updateCustomerDemandList: CustomerDemandItem[]
  /** Their ids. */
  deleteCustomerDemandList: string[]
  houseTypeInfoObj: { kitchen: DemandSpacePanel[]; restroom: DemandSpacePanel[] }
}

export const apiCustomerDemandInfoByCustomerId = read<CustomerDemand, { id: string }>(
  '/customer/demand/infoByCustomerId',
)
export const apiCustomerDemandUpdate = post<unknown, CustomerDemandRequest>('/customer/demand/update', { toast: false })
