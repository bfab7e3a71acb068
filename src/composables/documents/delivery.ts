import type { UploadedFile } from '@/api/file'
import { apiProjectMemberGetOneByDefaultType, type ProjectInfo } from '@/api/project'
import { apiRegionSelectRegionById } from '@/api/tenant'
import { formatDate } from '@/core/date'
import { plainPhone } from '@/core/format'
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

/** The same as long as it can be changed. */
export interface DeliveryForm {
  expectedDeliveryTime?: number
  receiver?: string
  receiverTel?: string
  /** The code of the region, and its name, which only the app needs. */
  receiverRegion?: string
  regionName?: string
  receiverAddress?: string
}

const GAPS = {
  receiver: '请输入收货人',
  receiverTel: '请输入电话号码',
  receiverRegion: '请选择所在地区',
  receiverAddress: '请输入收货人地址',
  expectedDeliveryTime: '请选择期望收货日期',
}

/** The words for what is missing differ between its pages; what has none can stay open. */
type DeliveryGaps = Partial<typeof GAPS>

/** Where materials are ordered for a site. */
export const SITE_DELIVERY_GAPS: DeliveryGaps = {
  receiverAddress: '请输入详细地址',
  expectedDeliveryTime: '请输入期望收货日期',
}

export function deliveryFormFields(delivery: DeliveryForm, words: DeliveryGaps = {}): DocField<DeliveryForm> {
  const gaps = { ...GAPS, ...words }
  return {
    is: 'group',
    label: '收货信息',
    fields: [
      {
        is: 'date',
        label: '期望收货日期',
        required: gaps.expectedDeliveryTime,
        key: 'expectedDeliveryTime',
        placeholder: '请选择',
      },
      { is: 'line', label: '收货人', required: gaps.receiver, key: 'receiver', placeholder: '请输入姓名' },
      {
        is: 'line',
        label: '收货人电话',
        required: gaps.receiverTel,
        key: 'receiverTel',
        placeholder: '请输入电话号码',
        left: () => (delivery.receiverTel = plainPhone(delivery.receiverTel)),
      },
      {
        is: 'region',
        label: '所在地区',
        required: gaps.receiverRegion,
        text: delivery.receiverRegion && delivery.regionName?.replaceAll('.', ''),
        placeholder: '省市区街道',
        code: delivery.receiverRegion,
        choose: ({ code, parentIdsName }) =>
          code && Object.assign(delivery, { receiverRegion: code, regionName: parentIdsName }),
      },
      {
        is: 'line',
        label: '收货人地址',
        required: gaps.receiverAddress,
        key: 'receiverAddress',
        placeholder: '请输入详细地址',
      },
    ],
  }
}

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

/** Where a site's materials go, and who usually takes them there; empty when nobody is known. */
export async function usualDelivery(site: ProjectInfo): Promise<DeliveryForm> {
  const { customerId, region, houseProjectName = '', houseNum = '' } = site
  const [member, regionName] = await Promise.all([
    dataOf(apiProjectMemberGetOneByDefaultType({ id: customerId })),
    regionNameOf(region),
  ])
  if (!member) return {}
  const { userName: receiver, userPhone: receiverTel } = member
  return { receiver, receiverTel, receiverRegion: region, regionName, receiverAddress: houseProjectName + houseNum }
}
