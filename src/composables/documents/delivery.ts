import type { UploadedFile } from '@/api/file'
import { apiRegionSelectRegionById } from '@/api/tenant'
import { formatDate } from '@/core/date'
import { dataOf } from '@/core/reply'
import type { DocField } from '../forms/docFields'

interface Delivery {
  expectedDeliveryTime?: number
  receiver?: string
  receiverTel?: string
  /** The address in full. */
  address?: string
}

/** When, to whom and where materials are delivered, to be read. */
export const deliveryFields = ({
  expectedDeliveryTime,
  receiver,
  receiverTel,
  address,
}: Delivery): DocField<object> => ({
  is: 'group',
  label: '收货信息',
  fields: [
    { is: 'line', label: '期望收货日期', value: formatDate(expectedDeliveryTime) },
    { is: 'line', label: '收货人信息', value: [receiver, receiverTel].filter(Boolean).join(' ') },
    { is: 'line', label: '收货地址', value: address },
  ],
})

/** What else there is to say about an order, to be read. */
export const noteFields = (label: string, remark?: string, files?: UploadedFile[]): DocField<object> => ({
  is: 'group',
  label,
  fields: [
    { is: 'text', label: '备注说明', value: remark },
    { is: 'files', label: '附件', value: files, accept: 'all' },
  ],
})

/** The names of a region from the country down, run together. */
export const regionNameOf = async (id?: string) =>
  ((id && (await dataOf(apiRegionSelectRegionById({ id })))?.parentIdsName) || '').replaceAll('.', '')
