import type { PageResult } from '@/core/rest'
import { get, post, read } from './define'
import type { UploadedFile } from './file'

/* Custom furniture is ordered in the makers' own systems, which the company's service asks on the app's behalf. */

/** What the makers build for a customer. Times are milliseconds. */
export interface ProductionOrder {
  id: string
  no?: string
  /** The factory's own number. */
  productionOrderContractNo?: string
  statusName?: string
  progressName?: string
  brandName?: string
  categoryName?: string
  /** When the order was last sent to the factory. */
  syncDt?: number
  /** When the factory means to deliver. */
  planDeliveryDt?: number
}

export interface ProductionOrderDetail extends ProductionOrder {
  productCategoryName?: string
  /** A value of the dictionary "ROOT_ProductChannel". */
  productChannel?: string
  customerName?: string
  customerTel?: string
  customerAddress?: string
  receiver?: string
  receiverTel?: string
  receiveAddress?: string
  deliveryMethod?: string
  creator?: string
  /** When the customer would like to have it installed. */
  expectDeliveryDt?: number
  attachments?: UploadedFile[]
}

/** The customer in the makers' own files. An empty phone number finds everybody. */
export const apiProxyCrmapiInternalCustomerList = read<
  { serviceId?: string }[] | undefined,
  { customerTel: string; pageSize: number }
>('/proxy/crmapi/internal/customer/list')

interface ProductionOrderQuery {
  pageNo: number
  pageSize: number
  scenarioFlag: string
  queryScope: string
  /** By these fields, descending. */
  descs: string[]
  /** At most 20. */
  serviceIdInclude: string[]
  orgIdInclude: string[]
}

export const apiProxyKovaretailouterProductionOrderQueryPage = read<PageResult<ProductionOrder>, ProductionOrderQuery>(
  '/proxy/kovaretailouter/productionOrder/queryPage',
)
export const apiProxyKovaretailouterProductionOrderView = get<
  ProductionOrderDetail,
  { scenarioFlag: string; id: string }
>('/proxy/kovaretailouter/productionOrder/view')
export const apiProxyUcenterapiInternalDictSelectDictListByType = get<
  { value: string; label: string }[] | undefined,
  { type: string }
>('/proxy/ucenterapi/internal/dict/selectDictListByType', { toast: false })

export interface ProductionOrderProduct {
  productId: string
  quantity?: number
  /** The number by which the factory knows the product. */
  unionCode?: string
}

/** What the catalogue says of a product. */
export interface CommodityDetail {
  product?: { name?: string }
  attributes?: { attributeCode?: string; attributeValues?: string[] }[]
}

export const apiProxyKovaretailouterProductionOrderProductQueryPage = read<
  PageResult<ProductionOrderProduct>,
  { productionOrderId: string }
>('/proxy/kovaretailouter/productionOrderProduct/queryPage')
/** Answers in the order of the ids. */
export const apiProxyBsplatformCommodityGetDetailByIds = read<CommodityDetail[] | undefined, string[]>(
  '/proxy/bsplatform/commodity/getDetailByIds',
)

interface OrderPartQuery {
  productionOrderId: string
  scenarioFlag: string
  pageNo: number
  pageSize: number
}

export interface OrderLogisticsPackage {
  barCode?: string
  status?: string
  /** The carrier's receipt. */
  shippingNum?: string
  shipDate?: number
  carrierName?: string
  productTypeName?: string
  productionOrderNo?: string
  productItems?: { productName?: string; quantity?: number }[]
}

export const apiProxyKovaretailouterOrderLogisticsQueryList = read<PageResult<OrderLogisticsPackage>, OrderPartQuery>(
  '/proxy/kovaretailouter/orderLogistics/queryList',
)

export interface ProductionProgressEntry {
  name?: string
  content?: string
  operateDt?: number
}

export const apiProxyKovaretailouterProductionProgressQueryPage = read<
  PageResult<ProductionProgressEntry>,
  OrderPartQuery
>('/proxy/kovaretailouter/productionProgress/queryPage')

/** Whether the customer may see what is built for them. */
export const apiCustomerUpdateProductionOrderCustomerCanLook = post<
  unknown,
  { id: string; productionOrderCustomerCanLook: boolean }
>('/customer/updateProductionOrderCustomerCanLook', { toast: false })
