import type { PageResult } from '@/core/rest'
import { get, post } from './define'

/** What every line of an order tells of its material. */
export interface OrderedMaterial {
  id: string
  materialId?: string
  materialName?: string
  /** The name of its category. */
  materialCategory?: string
  materialCategoryId?: string
  /** The object key of its picture. */
  coverImage?: string
  brand?: string
  model?: string
  spec?: string
  unit?: string
  /** How it is bought; from stock when missing. */
  purchaseMethods?: string
  supplierId?: string
  supplierName?: string
  remark?: string
}

// Permission codes are formed from these two paths.
export const CUSTOMER_MATERIAL_INFORMATION_UPDATE_PATH = '/customer/material/information/update'
export const CUSTOMER_MATERIAL_INFORMATION_DELETE_PATH = '/customer/material/information/delete'

// What the owner selects.
export const apiCustomerMaterialList = post('/customer/material/list')
export const apiCustomerMaterialSaveMaterial = post('/customer/material/saveMaterial')
export const apiCustomerMaterialUpdateMaterialCategoryRemark = post('/customer/material/updateMaterialCategoryRemark')
export const apiCustomerMaterialInformationSave = post('/customer/material/information/save')
export const apiCustomerMaterialInformationUpdate = post(CUSTOMER_MATERIAL_INFORMATION_UPDATE_PATH)
export const apiMaterialTemplateGetLocalTemplate = get<{ id: string; name: string }[]>(
  '/material/template/getLocalTemplate',
)

/** An entry of the catalogue. */
export interface Material {
  id: string
  name: string
  brand?: string
  model?: string
  spec?: string
  unit?: string
  salesPrice?: number
  /** How many belong together. */
  qty?: number
  remark?: string
  /** The object key of its cover. */
  imageUrl?: string
}

interface MaterialPageQuery {
  keyword: string
  pageNo: number
  pageSize: number
  schemeId: string
  status: 'ENABLE'
  typeList: 'gift'[]
}

// The catalogue.
export const apiMaterialSelectPage = post<PageResult<Material>, MaterialPageQuery>('/material/selectPage')
export const apiMaterialGetDetailById = get<unknown, { id: string }>('/material/getDetailById')
export const apiMaterialBaseDataListAndGroup = get('/material/baseData/listAndGroup')
export const apiMaterialBaseDataSelectPage = get<
  PageResult<{ id: string; name: string; status?: string }>,
  | { type: 'assistCategory' | 'materialCategory'; orgType: 'group'; pageNum: number; pageSize: number }
  | { type: 'receipt_classify'; orgType: ''; pageNo: number; pageSize: number }
>('/material/baseData/selectPage')
