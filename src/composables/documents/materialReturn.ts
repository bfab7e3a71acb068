import {
  RETURN_METHOD_LABELS,
  type MaterialReturn,
  type ReturnedMaterial,
  type ReturnUpdate,
} from '@/api/materialReturn'
import { apiPickingOrderReturnUpdate } from '@/api/pickingOrder'
import { apiSaleOrderReturnUpdate } from '@/api/saleOrder'
import { formatDate } from '@/core/date'
import type { ApiResponse } from '@/core/rest'
import { setStorageJson } from '@/core/storage'
import type { DocField, DocFields } from '../forms/docFields'
import { allLines, MATERIAL_PICTURES } from '../materials/countedLines'
import { chosenMaterials, loadReturnable, quantityIn, returnEntries } from '../materials/returnableLines'
import { pick } from '../pickers/pick'

/** Hands what goes back so far to the page on which that is chosen. */
export const RETURN_DETAIL_DATA = 'RETURN_DETAIL_DATA'

/** What there is to say about a return of auxiliary materials, and about one of main materials. */
const WORDS = {
  picking: { no: '退料单号', by: '退料人', at: '退料时间', order: '原料单号', title: '选择退回辅料' },
  sale: { no: '退货单号', by: '退货人', at: '退货时间', order: '原订单号', title: '选择退回主材' },
}

/** A return with its materials in one place, whatever its kind. */
export type ReturnDoc = MaterialReturn & { materials: ReturnedMaterial[] }

export const toReturn = (stored: MaterialReturn): ReturnDoc => ({
  ...stored,
  materials: stored.pickingOrderReturnMaterials ?? stored.saleOrderReturnMaterials ?? [],
})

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

/** Saves a return. What is not among the lines of its order could not be sent, and would silently stay behind. */
export async function saveReturn(doc: ReturnDoc): Promise<ApiResponse> {
  const reply = await loadReturnable(doc)
  if (!reply.status) return reply
  const known = new Set(allLines(reply.data).map(({ id }) => id))
  if (!doc.materials.every(({ orderMaterialId }) => known.has(orderMaterialId))) {
    return { status: false, message: '订单明细已变化，请重新编辑明细' }
  }
  const { id, remark, attachments: attachmentList, materials } = doc
  const entries = returnEntries(reply.data, (line) => quantityIn(materials, line))
  const update: ReturnUpdate = { id, remark, attachmentList, ...entries }
  return doc.pickingOrderId ? apiPickingOrderReturnUpdate(update) : apiSaleOrderReturnUpdate(update)
}

interface ReturnLook {
  /** Draws what goes back. */
  materials: DocField<object>
  openOrder: () => unknown
  /** How far the return has got, where that is told. */
  state?: string
  /** The way on which it goes back, and what that is called. */
  way?: { label: string; value?: string }
}

/** Materials on their way back. */
export function returnFields(
  doc: ReturnDoc,
  kind: keyof typeof WORDS,
  { materials, openOrder, state, way }: ReturnLook,
): DocFields<ReturnDoc> {
  const words = WORDS[kind]
  return [
    {
      is: 'group',
      label: '基本信息',
      state,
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
        { is: 'line', label: '退回方式', value: doc.returnMethod && RETURN_METHOD_LABELS[doc.returnMethod], ...way },
      ],
    },
    materials,
    {
      is: 'group',
      label: '其他',
      fields: [
        { ...MATERIAL_PICTURES, label: '附件', key: 'attachments' },
        { is: 'text', label: '备注', key: 'remark', placeholder: '备注', max: 300 },
      ],
    },
  ]
}
