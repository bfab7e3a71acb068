import type { PageResult } from '@/core/rest'
import { get, read } from './define'
import type { UploadedFile } from './file'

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

/** What the company's store has sent for an order. */
export interface OutboundOrder {
  outboundOrderNo?: string
  statusName?: string
  createTime?: number
}

/** What suppliers were asked to bring for an order. */
export interface OrderPurchase {
  purchaseOrderNo?: string
  /** The number of a `PurchaseOrderStatusEnum` entry. */
  status?: number | string
  purchasePersonnel?: string
  purchaseTime?: number
}

/** What has become of an order of any materials since it was made. */
export interface OrderProgress {
  /** How much of it has gone back: "WITHOUT", "REFUND_IN_PROGRESS" or "RETURNED". */
  returnedStatus?: string
  /** It could not be split into one order for each supplier. */
  splitOrderFailure?: boolean
  showForwardSupplierButton?: boolean
  outboundOrders?: OutboundOrder[]
  purchaseOrders?: OrderPurchase[]
  /** Pictures and videos of what was signed for. */
  signForattachmentList?: UploadedFile[]
}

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
  no?: string
  salesPrice?: number
  /** What an owner pays on top when the package holds something simpler. */
  makeUpPrice?: number
  /** What a site pays for it: one that the company builds itself, and any other. */
  costPrice?: number
  packagePrice?: number
  categoryId?: string
  categoryName?: string
  /** Where it lies in the catalogue. */
  catalogName?: string
  catalogIdList?: string[]
  type?: MaterialType
  /** "ENABLE" while it is on offer. */
  status?: string
  /** How it is bought; from stock when missing. */
  purchaseMethods?: string
  defaultSupplierId?: string
  defaultSupplierName?: string
  /** How many may still be ordered from the store, and how many lie there. */
  availableInventory?: number
  stockNum?: number
  color?: string
  /** What it is made of. */
  material?: string
  producer?: string
  weight?: string | number
  /** How many belong together. */
  qty?: number
  remark?: string
  /** The object key of its cover. */
  imageUrl?: string
  carouselList?: UploadedFile[]
  detailImages?: UploadedFile[]
  videoList?: UploadedFile[]
}

/** What owners choose, what sites are built with, and what comes for free. */
export type MaterialType = 'main' | 'assist' | 'gift'

/** What a list of materials may be narrowed by; an empty text narrows nothing. */
export interface MaterialFilter {
  type?: string
  categoryId?: string
  /** The category's name. */
  materialCategory?: string
  brand?: string
  spec?: string
  no?: string
  model?: string
  /** "1" for what is given away, "0" for what is not. */
  isGift?: string
  purchaseMethods?: string
  supplierName?: string
  material?: string
  producer?: string
  unit?: string
  color?: string
}

/** Of those on offer, `allowOwnerSelect` 1 leaves what owners may choose. */
export interface OfferFilter extends MaterialFilter {
  status: 'ENABLE'
  allowOwnerSelect?: number
}

export interface MaterialPageQuery extends OfferFilter {
  keyword?: string
  pageNo: number
  pageSize: number
  typeList?: MaterialType[]
  catalogId?: string
  schemeId?: string
  personalizedType?: string
  templateCategoryId?: string
  schemeTemplateId?: string
  /** In the server's own columns; without any, in its usual order. */
  orderDescs?: { col: string; desc: boolean }[]
}

/** A folder of the catalogue. */
export interface MaterialCatalogNode {
  id: string
  /** With the names of those above it. */
  namePath?: string
  children?: MaterialCatalogNode[]
}

// The catalogue.
export const apiMaterialCatalogGetListTree = get<MaterialCatalogNode[]>('/material/catalog/getListTree', {
  toast: false,
})
export const apiMaterialSelectPage = read<PageResult<Material>, MaterialPageQuery>('/material/selectPage')
export const apiMaterialGetDetailById = get<Material, { id: string }>('/material/getDetailById')

/** What the materials of a category differ in. */
export interface MaterialAttributes {
  specList?: string[]
  colorList?: string[]
  producerList?: string[]
  materialList?: string[]
  brandList?: string[]
}

export const apiMaterialGetMaterialAttrByCategory = read<MaterialAttributes, { categoryId: string }>(
  '/material/getMaterialAttrByCategory',
)
export const apiMaterialGetDictData = get<{ materialTypeList?: { name: string; desc: string }[] }>(
  '/material/getDictData',
)

/** An entry of the lists that all materials draw from: categories, brands and units. */
export interface MaterialBaseData {
  id: string
  name: string
  type: 'materialCategory' | 'assistCategory' | 'materialBrand' | 'materialUnit'
  /** "ENABLE" while it may be chosen. */
  status?: string
}

export interface MaterialBaseDataQuery {
  type?: MaterialBaseData['type']
  typeList?: MaterialBaseData['type'][]
  status?: 'ENABLE'
}

export const apiMaterialBaseDataListAndGroup = get<MaterialBaseData[], MaterialBaseDataQuery | undefined>(
  '/material/baseData/listAndGroup',
)

/** A room of a template: categories of materials, each with what may be chosen there. */
export interface TemplateSpace {
  id: string
  space?: string
  spaceBaseDataId?: string
  children?: TemplateCategory[]
}

export interface TemplateCategory {
  id: string
  materialCategory?: string
  materialCategoryBaseDataId?: string
  children?: { id: string; materialCO?: Material }[]
}

interface TemplateQuery extends OfferFilter {
  templateId: string
  searchKeyWord: string
  personalizedType: string
}

export const apiMaterialTemplateItemList = read<TemplateSpace[], TemplateQuery>('/material/template/item/list')
export const apiMaterialTemplateItemGetMaterialAttrByCategory = read<
  MaterialAttributes,
  { templateId: string; materialCategory: string }
>('/material/template/item/getMaterialAttrByCategory')

export const apiMaterialBaseDataSelectPage = get<
  PageResult<{ id: string; name: string; status?: string }>,
  | { type: 'assistCategory' | 'materialCategory'; orgType: 'group'; pageNum: number; pageSize: number }
  | { type: 'receipt_classify'; orgType: ''; pageNo: number; pageSize: number }
>('/material/baseData/selectPage')
