import { apiPickingOrderReturnInfo, apiPickingOrderReturnSave } from '@/api/pickingOrder'
import { apiSaleOrderReturnInfo, apiSaleOrderReturnSave } from '@/api/saleOrder'

/** How the materials of a site go back, and how those of a customer do. */
export const RETURN_KINDS = {
  picking: {
    auditType: 'PICKING_ORDER_RETURN',
    headings: { own: '退料明细', store: '退料方式 退回仓库', supplier: '退料方式 退回供应商' },
    approval: '退回辅料提交审核',
    submit: '确认退料',
    sending: '退料中',
    created: '退料单创建成功，',
    openQuestion: '是否要跳转到退料单详情',
    detail: 'retreat-material-detail',
    changed: 'update-material-sign-list',
    save: apiPickingOrderReturnSave,
    info: apiPickingOrderReturnInfo,
    states: 'PickingOrderReturnStatusEnum',
    materials: '下料明细',
    quantity: '退料数量',
    way: '退料方式',
    order: 'work-site-material-bill',
  },
  sale: {
    auditType: 'SALE_ORDER_RETURN',
    headings: { own: '退货明细', store: '退货方式 退回仓库', supplier: '退货方式：退回供应商' },
    approval: '主材退货提交审核',
    submit: '确认退货',
    sending: '退货中',
    created: '退货单创建成功，',
    openQuestion: '是否要跳转到退货单详情',
    detail: 'material-selection-retreat-info',
    changed: 'update-by-material-retreat',
    save: apiSaleOrderReturnSave,
    info: apiSaleOrderReturnInfo,
    states: 'SaleOrderReturnStatusEnum',
    materials: '下单明细',
    quantity: '下货数量',
    way: '退货方式',
    order: 'work-site-main-material-bill-detail',
  },
} as const
