import {
  RETURN_METHOD_LABELS,
  type MaterialReturn,
  type ReturnableLine,
  type ReturnableLines,
  type ReturnChoice,
  type ReturnDetailResult,
  type ReturnedMaterial,
  type ReturnUpdate,
} from '@/api/materialReturn'
import { apiPickingOrderMaterialGetAllByPickingOrderId, apiPickingOrderReturnUpdate } from '@/api/pickingOrder'
import { apiSaleOrderGetAllBySaleOrderId, apiSaleOrderReturnUpdate } from '@/api/saleOrder'
import { formatDate } from '@/core/date'
import type { ApiResponse } from '@/core/rest'
import { setStorageJson } from '@/core/storage'
import type { DocField, DocFields } from '../forms/docFields'
import { pick } from '../pickers/pick'

/** Hands what goes back so far to the page on which that is chosen. */
export const RETURN_DETAIL_DATA = 'RETURN_DETAIL_DATA'

/** What there is to say about a return of auxiliary materials, and about one of main materials. */
const WORDS = {
  picking: { no: '退料单号', by: '退料人', at: '退料时间', order: '原料单号', title: '选择退回辅料' },
  sale: { no: '退货单号', by: '退货人', at: '退货时间', order: '原订单号', title: '选择退回主材' },
}

type Source = Pick<MaterialReturn, 'pickingOrderId' | 'saleOrderId' | 'supplierId'>
/** A return with its materials in one place, whatever its kind. */
export type ReturnDoc = MaterialReturn & { materials: ReturnedMaterial[] }

export const toReturn = (stored: MaterialReturn): ReturnDoc => ({
  ...stored,
  materials: stored.pickingOrderReturnMaterials ?? stored.saleOrderReturnMaterials ?? [],
})

/** What may go back: of the order's own lines, or else of its deliveries, of which only that supplier's. */
export function returnableLines(answer: ReturnableLines, supplierId?: string) {
  const own = answer.pickingOrderMaterials ?? answer.saleOrderItemList ?? []
  const orElse = (lines: ReturnableLine[] = []) => (own.length ? [] : lines)
  return {
    detailList: own,
    outboundOrderMaterials: orElse(answer.outboundOrderMaterials),
    purchaseOrderDeliverMaterials: orElse(answer.purchaseOrderDeliverMaterials).filter(
      (line) => line.supplierId === supplierId,
    ),
    warehouseDirectMaterialReturnList: orElse(answer.warehouseDirectMaterialReturnList),
  }
}

/** The same lines with something to add to each. */
const mapLines = <To>(lists: ReturnType<typeof returnableLines>, map: (line: ReturnableLine) => To) => ({
  detailList: lists.detailList.map(map),
  outboundOrderMaterials: lists.outboundOrderMaterials.map(map),
  purchaseOrderDeliverMaterials: lists.purchaseOrderDeliverMaterials.map(map),
  warehouseDirectMaterialReturnList: lists.warehouseDirectMaterialReturnList.map(map),
})

const quantityIn = (materials: ReturnedMaterial[], line: ReturnableLine) =>
  materials.find(({ orderMaterialId }) => orderMaterialId === line.id)?.quantity ?? 0

/** Asks for the lines of the order from which materials go back. */
export async function loadReturnable({ pickingOrderId, saleOrderId, supplierId }: Source) {
  if (!pickingOrderId && !saleOrderId) return { status: true as const, data: returnableLines({}) }
  const reply = await (pickingOrderId
    ? apiPickingOrderMaterialGetAllByPickingOrderId({ pickingOrderId })
    : apiSaleOrderGetAllBySaleOrderId({ saleOrderId: saleOrderId! }))
  return reply.status ? { ...reply, data: returnableLines(reply.data ?? {}, supplierId) } : reply
}

/** The lines as the user begins to choose among them: no more than may still go back. */
export const toChoices = (
  lists: ReturnType<typeof returnableLines>,
  materials: ReturnedMaterial[],
): ReturnDetailResult =>
  mapLines(lists, (line) => ({
    ...line,
    editQuantity: Math.min(quantityIn(materials, line), line.refundableQuantity ?? 0),
  }))

const toMaterial = ({ unitPrice, ...line }: ReturnChoice): ReturnedMaterial => ({
  ...line,
  price: unitPrice ?? line.price,
  quantity: line.editQuantity,
  orderMaterialId: line.id,
})

/** What of the order goes back, once the user has chosen. */
export const chosenMaterials = (result: ReturnDetailResult) =>
  [
    ...result.detailList,
    ...result.outboundOrderMaterials,
    ...result.purchaseOrderDeliverMaterials,
    ...result.warehouseDirectMaterialReturnList,
  ]
    .filter(({ editQuantity }) => editQuantity > 0)
    .map(toMaterial)

export async function chooseMaterials(doc: ReturnDoc) {
  const { pickingOrderId = '', saleOrderId = '', supplierId = '', returnMethod = '' } = doc
  const source = pickingOrderId ? { pickingOrderId } : { saleOrderId }
  const { title } = WORDS[pickingOrderId ? 'picking' : 'sale']
  setStorageJson(RETURN_DETAIL_DATA, doc.materials)
  const result = await pick('DETAIL_CALLBACK', 'return-detail', { title, ...source, supplierId, returnMethod })
  if (result) doc.materials = chosenMaterials(result)
}

export function leaveOut(doc: ReturnDoc, material: ReturnedMaterial) {
  doc.materials = doc.materials.filter((other) => other !== material)
}

/** The server wants to hear of every line, also of those from which nothing goes back. */
function returnToSend(doc: ReturnDoc, lists: ReturnType<typeof returnableLines>): ReturnUpdate {
  const entries = mapLines(lists, (line) => ({
    orderMaterialId: line.id,
    materialName: line.materialName,
    quantity: quantityIn(doc.materials, line),
  }))
  return {
    id: doc.id,
    remark: doc.remark,
    attachmentList: doc.attachments,
    materialReturnList: entries.detailList,
    outboundMaterialReturnList: entries.outboundOrderMaterials,
    purchaseOrderDeliverMaterialReturnList: entries.purchaseOrderDeliverMaterials,
    warehouseDirectMaterialReturnList: entries.warehouseDirectMaterialReturnList,
  }
}

/** Saves a return. What is not among the lines of its order could not be sent, and would silently stay behind. */
export async function saveReturn(doc: ReturnDoc): Promise<ApiResponse> {
  const reply = await loadReturnable(doc)
  if (!reply.status) return reply
  const known = new Set(Object.values(reply.data).flatMap((lines) => lines.map(({ id }) => id)))
  if (!doc.materials.every(({ orderMaterialId }) => known.has(orderMaterialId))) {
    return { status: false, message: '订单明细已变化，请重新编辑明细' }
  }
  const update = returnToSend(doc, reply.data)
  return doc.pickingOrderId ? apiPickingOrderReturnUpdate(update) : apiSaleOrderReturnUpdate(update)
}

/** Materials on their way back; they are drawn by `materials`. */
export function returnFields(
  doc: ReturnDoc,
  kind: keyof typeof WORDS,
  { materials, openOrder }: { materials: DocField<object>; openOrder: () => unknown },
): DocFields<ReturnDoc> {
  const words = WORDS[kind]
  return [
    {
      is: 'group',
      label: '基本信息',
      fields: [
        { is: 'line', label: words.no, value: doc.orderNo },
        { is: 'line', label: words.by, value: doc.creator },
        { is: 'line', label: words.at, value: formatDate(doc.createTime, 'yyyy-MM-dd HH:mm:ss') },
        {
          is: 'line',
          label: words.order,
          value: doc.pickingOrderNo ?? doc.saleOrderNo,
          open: (doc.pickingOrderId ?? doc.saleOrderId) ? openOrder : undefined,
        },
        { is: 'line', label: '退回方式', value: doc.returnMethod && RETURN_METHOD_LABELS[doc.returnMethod] },
      ],
    },
    materials,
    {
      is: 'group',
      label: '其他',
      fields: [
        { is: 'files', label: '附件', key: 'attachments', accept: 'media', max: 9 },
        { is: 'text', label: '备注', key: 'remark', placeholder: '备注', max: 300 },
      ],
    },
  ]
}
