import type { PageResult } from '@/core/rest'
import { get, post } from './define'

/** How returned materials travel. */
export const RETURN_METHOD_LABELS = {
  RETURN_TO_WAREHOUSE: '退回仓库',
  RETURN_TO_SUPPLIER: '退回供应商',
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

// The catalogue.
export const apiMaterialSelectPage = post('/material/selectPage')
export const apiMaterialGetDetailById = get<unknown, { id: string }>('/material/getDetailById')
export const apiMaterialBaseDataListAndGroup = get('/material/baseData/listAndGroup')
export const apiMaterialBaseDataSelectPage = get<
  PageResult<{ id: string; name: string }>,
  { type: 'assistCategory'; orgType: 'group'; pageNum: number; pageSize: number }
>('/material/baseData/selectPage')

// Main materials ordered for a customer.
export const apiSaleOrderPage = post('/saleOrder/page')
export const apiSaleOrderDetail = get<unknown, { id: string }>('/saleOrder/detail')
export const apiSaleOrderGetAllBySaleOrderId = get<unknown, { saleOrderId: string }>('/saleOrder/getAllBySaleOrderId')
export const apiSaleOrderCreatePlaceOrder = post('/saleOrder/createPlaceOrder')
export const apiSaleOrderGetExcess = post('/saleOrder/getExcess')
export const apiSaleOrderOrderCategorySummary = post('/saleOrder/order/categorySummary')
export const apiSplitOrderFailureReSplitSaleOrder = get('/splitOrderFailure/reSplitSaleOrder')

// What a site requisitions.
export const apiPickingCartGetByProjectId = get('/picking/cart/getByProjectId')
export const apiPickingCartUpdateByProjectId = post('/picking/cart/updateByProjectId')
export const apiPickingCartDeleteByProjectId = post('/picking/cart/deleteByProjectId')
export const apiPickingOrderPage = post('/picking/order/page')
export const apiPickingOrderInfo = get<unknown, { id: string }>('/picking/order/info')
export const apiPickingOrderSave = post('/picking/order/save')
export const apiPickingOrderProcessstart = post('/picking/order/processstart')
export const apiPickingOrderCheckexcess = post('/picking/order/checkexcess')
export const apiPickingOrderMaterialPage = post('/picking/order/material/page')
export const apiPickingOrderMaterialGetAllByPickingOrderId = get<unknown, { pickingOrderId: string }>(
  '/picking/order/material/getAllByPickingOrderId',
)
export const apiPickingOrderMaterialPricePreview = post('/picking/order/material/pricePreview')

// What suppliers are asked for.
export const apiSupplierPage = get('/supplier/page')
export const apiPurchaseOrderSave = post('/purchase/order/save')
export const apiPurchaseOrderSubGetByPurchaseOrderId = get<unknown, string>('/purchaseOrderSub/getByPurchaseOrderId', {
  wrap: 'purchaseOrderId',
})
export const apiPurchaseOrderSubGetByPickingOrderId = get<unknown, string>('/purchaseOrderSub/getByPickingOrderId', {
  wrap: 'pickingOrderId',
})
export const apiPurchaseOrderSubGetBySaleOrderId = get<unknown, string>('/purchaseOrderSub/getBySaleOrderId', {
  wrap: 'saleOrderId',
})
