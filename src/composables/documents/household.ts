import type { Household, HouseholdUpdate } from '@/api/canvassing'
import { trueOrFalse } from '@/api/options'
import { isMobilePhone } from '@/core/format'
import type { NamedEntry } from '@/core/kit'
import type { DocFields } from '../forms/docFields'
import type { Check } from '../forms/useSubmit'
import { isMasked } from '../record/revealPhone'

const FILED = [
  { label: '是', value: '1' },
  { label: '否', value: '0' },
]

/** Who lives behind a door, and whether they are to be filed as a customer. */
export const toOwnerForm = ({ houseNo = '', name = '', tel = '', whetherFiling = '0' }: Partial<Household> = {}) => ({
  houseNo,
  name,
  tel,
  whetherFiling,
  /** Whether a guide of one of the company's malls hears of the customer, and who. */
  syncTrovo: false,
  guide: undefined as NamedEntry | undefined,
})

export type OwnerForm = ReturnType<typeof toOwnerForm>

interface OwnerContext {
  door?: Household
  /** The company belongs to a mall. */
  hasMall: boolean
}

export const ownerFields = (doc: OwnerForm, { door, hasMall }: OwnerContext): DocFields<OwnerForm> => [
  { is: 'line', label: '楼层', value: door?.floorNumber },
  { is: 'line', label: '房号', key: 'houseNo', required: true, placeholder: '请输入房号', max: 10 },
  { is: 'line', label: '业主姓名', key: 'name', placeholder: '请输入姓名', max: 10 },
  {
    is: 'phone',
    label: '业主电话',
    key: 'tel',
    placeholder: '请输入手机号码',
    owner: { realestateCustomerId: door?.id },
  },
  door?.whetherFiling !== '1' && { is: 'radio', label: '同步建档', key: 'whetherFiling', options: FILED },
  hasMall &&
    doc.whetherFiling === '1' && {
      is: 'radio',
      label: '同步到线索舱',
      key: 'syncTrovo',
      options: trueOrFalse,
      hint: doc.guide && `商场导购：${doc.guide.name}`,
    },
]

export const houseNoChecks = (houseNo: string): Check[] => [[/^[A-Za-z\d]*$/.test(houseNo), '房号只支持字母和数字']]

export const ownerChecks = ({ houseNo, name, tel, whetherFiling }: OwnerForm): Check[] => [
  ...houseNoChecks(houseNo),
  [whetherFiling !== '1' || (name && tel), '同步建档需要填写业主姓名和业主电话，请填写后再次提交。'],
]

export const phoneCheck = (tel: string): Check => [!tel || isMasked(tel) || isMobilePhone(tel), '手机号格式不正确']

/** How an owner is filed: as a new customer, as one who is on file already, or not at all. */
export type Filing = Pick<HouseholdUpdate, 'whetherFiling' | 'cCustomerId'>

export function toHouseholdUpdate(door: Household, doc: OwnerForm, filing: Filing): HouseholdUpdate {
  const { id, buildingNumber, floorNumber, realEstateId } = door
  const { houseNo, name, tel, syncTrovo, guide } = doc
  const isSynced = syncTrovo && doc.whetherFiling === '1'
  return {
    ...{ id, buildingNumber, floorNumber, realEstateId, name },
    // Once filed, an owner stays so.
    ...(door.whetherFiling === '1' ? { whetherFiling: '1' } : filing),
    // Sent back, a masked number would take the place of the real one.
    tel: isMasked(tel) ? undefined : tel,
    houseNo: houseNo === door.houseNo ? undefined : houseNo,
    whetherSyncTrovo: isSynced ? 1 : 0,
    salesmanId: isSynced ? guide?.id : undefined,
  }
}
