import { get, post, read } from './define'
import type { UploadedFile } from './file'
import type { Material } from './material'

/** Materials that were chosen freely, and those of the package that the customer has bought. */
export type PersonalizedType = 'MATERIAL_PERSONALIZED' | 'MATERIAL_PACKAGE'

/** The remark of a category for which the owner buys the materials elsewhere. */
export const OWNER_BUYS = '客户外购'

/**
 * What an owner has selected for the home is a tree: spaces hold categories of materials, these hold materials.
 * Each of the three has fields of its own.
 */
export interface CustomerMaterial {
  id: string
  parentId?: string
  customerId?: string
  personalizedType?: PersonalizedType
  /** 2 for materials. */
  type?: number
  children?: CustomerMaterial[]
  updater?: string
  updateTime?: number
  /** The template that it came from; a material of the catalogue has none. */
  templateId?: string

  // Of a space.
  space?: string
  spaceBaseDataId?: string
  templateSpaceId?: string

  // Of a category.
  materialCategory?: string
  materialCategoryBaseDataId?: string
  templateCategoryId?: string

  /** Of a material, or `OWNER_BUYS` for a category. */
  remark?: string

  // Of a material.
  materialId?: string
  materialName?: string
  materialCO?: Material
  quantity?: number
  packageId?: string
  packageName?: string
  isPackage?: 0 | 1
  /** Belongs to the package as it is; others of the package's group are upgrades. */
  isInThePackage?: boolean
  /** What the owner pays on top for an upgrade. */
  makeUpPrice?: number
  /** The state of the order that it is on. */
  orderStatus?: number
  orderStatusDesc?: string
  orderCreator?: string
  orderTime?: number
  proofOfOrderAttachments?: UploadedFile[]
}

/** A node on its way to the server: what is new has no id yet. */
export type SelectionTree = Omit<CustomerMaterial, 'id' | 'children'> & { id?: string; children?: SelectionTree[] }

/** Whose selection is meant: the customer's id stands in both fields. */
interface SelectionOwner {
  customerId: string
  businessId: string
  businessType: 'CUSTOMER_MATERIAL'
}

export const selectionOf = (customerId: string): SelectionOwner => ({
  customerId,
  businessId: customerId,
  businessType: 'CUSTOMER_MATERIAL',
})

export interface SelectionQuery extends SelectionOwner {
  templateId?: string
  schemeTemplateId?: string
  space?: string
  materialCategory?: string
  brand?: string
  searchKeyWord?: string
}

/** Answers the spaces of both groups with all that they hold. */
export const apiCustomerMaterialList = read<CustomerMaterial[], SelectionQuery>('/customer/material/list')
export const apiCustomerMaterialInfo = get<CustomerMaterial, { id: string }>('/customer/material/info')

/** `type` 1: the owner's selection begins with the choice of a template. */
export const apiCustomerMaterialFirstClickInit = get<{ templateId?: string; type?: number }, { customerId: string }>(
  '/customer/material/firstClickInit',
)
/** Links another template, and empties the selection. */
export const apiCustomerMaterialSwitchTemplate = post<
  unknown,
  SelectionOwner & { templateId: string; schemeTemplateId: string }
>('/customer/material/switchTemplate')
/** Empties the selection and leaves it without a template. */
export const apiCustomerMaterialCleared = post<unknown, SelectionOwner>('/customer/material/cleared')
export const apiCustomerMaterialSchemeTemplateInfo = get<
  { id: string; comboName?: string },
  Omit<SelectionOwner, 'customerId'>
>('/customer/material/schemeTemplate/info')

interface NewNode extends SelectionOwner {
  personalizedType: PersonalizedType
}

export const apiCustomerMaterialSaveSpace = post<unknown, (NewNode & { space: string; spaceBaseDataId: string })[]>(
  '/customer/material/saveSpace',
)
export const apiCustomerMaterialSaveMaterialCategory = post<
  unknown,
  (NewNode & { parentId: string; materialCategory: string; materialCategoryBaseDataId: string })[]
>('/customer/material/saveMaterialCategory')
export const apiCustomerMaterialUpdate = post<
  unknown,
  Pick<CustomerMaterial, 'id' | 'remark' | 'quantity' | 'proofOfOrderAttachments'>
>('/customer/material/update')
export const apiCustomerMaterialDelete = post<unknown, { id: string }>('/customer/material/delete', { toast: false })
export const apiCustomerMaterialUpdateFinalDraft = post<
  unknown,
  { customerId: string; materialSelectFinalDraft: 'FINAL_DRAFT' | 'DRAFT' }
>('/customer/material/updateFinalDraft')

// Adding materials.
export type NewMaterial = NewNode & Omit<CustomerMaterial, 'id'>

export const apiCustomerMaterialSaveMaterial = post<unknown, NewMaterial[]>('/customer/material/saveMaterial')
/** Takes in a whole group with the materials that are new in it. */
export const apiCustomerMaterialBatchSave = post<unknown, NewNode & { customerMaterialList: SelectionTree[] }>(
  '/customer/material/batchSave',
)
export const apiCustomerMaterialReplaceMaterial = post<unknown, { id: string; materialId: string }>(
  '/customer/material/replaceMaterial',
)

/** Left without an id, a space is new. */
export interface SelectionSpace {
  id?: string
  spaceName: string
  spaceBaseDataId: string
}

interface SpacesWithMaterials extends NewNode {
  spaceList: SelectionSpace[]
  materialCategoryList: {
    materialId: string
    materialCategoryBaseDataId: string
    materialCategoryName: string
    remark: string
  }[]
}

export const apiCustomerMaterialBatchSaveSpaceCategoryMaterial = post<unknown, SpacesWithMaterials>(
  '/customer/material/batchSaveSpaceCategoryMaterial',
)

export const apiCustomerMaterialUpdateMaterialCategoryRemark = post<unknown, { id: string; remark: string }>(
  '/customer/material/updateMaterialCategoryRemark',
)

// Permission codes are formed from these two paths.
export const CUSTOMER_MATERIAL_INFORMATION_UPDATE_PATH = '/customer/material/information/update'
export const CUSTOMER_MATERIAL_INFORMATION_DELETE_PATH = '/customer/material/information/delete'

/** Papers and pictures that were filed for the selection. */
export interface CustomerMaterialInformation {
  id: string
  customerId: string
  remark: string
  /** 1 when the customer may see them. */
  customerCanLook: number
  pictureList: UploadedFile[]
  informationList: UploadedFile[]
}

export interface FiledInformation extends Partial<CustomerMaterialInformation> {
  id: string
  creator?: string
  postName?: string
  avatar?: string
  createTime?: number
}

export const apiCustomerMaterialInformationList = read<FiledInformation[], { customerId: string }>(
  '/customer/material/information/list',
)
export const apiCustomerMaterialInformationInfo = get<FiledInformation, { id: string }>(
  '/customer/material/information/info',
)
export const apiCustomerMaterialInformationSave = post<unknown, CustomerMaterialInformation>(
  '/customer/material/information/save',
)
export const apiCustomerMaterialInformationUpdate = post<unknown, CustomerMaterialInformation>(
  CUSTOMER_MATERIAL_INFORMATION_UPDATE_PATH,
)
export const apiCustomerMaterialInformationDelete = post<unknown, { id: string }>(
  CUSTOMER_MATERIAL_INFORMATION_DELETE_PATH,
)
