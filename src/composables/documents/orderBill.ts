import type { OrderProgress } from '@/api/material'
import { formatDate } from '@/core/date'
import type { DocField, DocFields, FieldContext } from '../forms/docFields'
import { labelIn } from '../materials/materialLines'

export const PURCHASE_STATES = 'PurchaseOrderStatusEnum'

export const timeOf = (time?: number) => formatDate(time, 'yyyy-MM-dd HH:mm:ss')

/** Documents that followed an order, below each other; nothing where there are none. */
export const followUps = <Entry>(
  label: string,
  entries: Entry[] = [],
  fieldsOf: (entry: Entry) => DocFields<object>,
): DocField<object> | false =>
  entries.length > 0 && {
    is: 'group',
    label,
    folds: true,
    fields: entries.map((entry) => ({ is: 'group', label: '', fields: fieldsOf(entry) })),
  }

/** What was sent from the store and bought from suppliers for an order. */
export const supplyFields = (
  { outboundOrders, purchaseOrders }: OrderProgress,
  { dictionary }: Pick<FieldContext, 'dictionary'>,
): DocFields<object> => [
  followUps('出库信息', outboundOrders, ({ outboundOrderNo, statusName, createTime }) => [
    { is: 'line', label: '出库单号', value: outboundOrderNo },
    { is: 'line', label: '出库单状态', value: statusName },
    { is: 'line', label: '创建时间', value: timeOf(createTime) },
  ]),
  followUps('采购信息', purchaseOrders, ({ purchaseOrderNo, status, purchasePersonnel, purchaseTime }) => [
    { is: 'line', label: '采购单号', value: purchaseOrderNo },
    { is: 'line', label: '采购单状态', value: labelIn(dictionary(PURCHASE_STATES), status) },
    { is: 'line', label: '采购人', value: purchasePersonnel },
    { is: 'line', label: '采购时间', value: timeOf(purchaseTime) },
  ]),
]

/** How the materials looked when they were signed for. */
export const signedFields = ({ signForattachmentList: files = [] }: OrderProgress): DocField<object> | false =>
  files.length > 0 && {
    is: 'group',
    label: '签收图片/视频',
    fields: [{ is: 'files', label: '', value: files, accept: 'media' }],
  }

/** What else there is to say about an order; the files' key is the order's own. */
export const REMARK = { is: 'text', label: '备注', key: 'remark', placeholder: '备注说明', max: 300 } as const
export const ATTACHMENTS = {
  is: 'files',
  label: '附件',
  accept: 'all',
  formats: 'doc,docx,ppt,pptx,pdf,xls,xlsx,jpg,jpeg,png,gif,bmp,tiff,tif,webp,svg,ico,heic,heif',
  size: 10,
  hint: '(可上传图片/excel/pdf，单个文件大小不超过10M)',
} as const
