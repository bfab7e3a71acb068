/*
 * Converts a customer's file into an editable form, describes the rows for it, and converts the
 * result into a request. The blank form decides which properties take part: others in the file are
 * dropped on the way in, so they can't be sent back. Rows are worked out from the present values,
 * so choosing a source or a demand can bring in further required ones. The rows for the house's
 * location are built by the caller and placed in the second group.
 */
import type { Customer } from '@/api/customer'
import type { UploadedFile } from '@/api/file'
import { trueOrFalse } from '@/api/options'
import { isMobilePhone, splitCodes } from '@/core/format'
import type { KitOption } from '@/core/kit'
import { CUSTOMER_BRAND, CUSTOMER_SOURCE } from '@/stores/appState'
import type { DocFields, FieldContext } from '../forms/docFields'
import { offered } from '../forms/useDictionaries'
import type { Check } from '../forms/useSubmit'
import {
  BUDGET,
  CUSTOMER_DEMAND,
  DECORATION_TYPE,
  describeRooms,
  OCCUPATION,
  roomCounts,
  SOURCE_WITH_NOTES,
  STYLES,
} from '../record/customerLabels'
import { isMasked, type PhoneOwner } from '../record/revealPhone'

const FAMILY = 'root_erp_family_member'
/**
 * Choosing this source brings in the two required rows about the third party.
 */
const REFERRED = '103'
const CUSTOM_FURNITURE = 'customization'

export const CUSTOMER_FORM_DICTIONARIES = [
  ...[CUSTOMER_DEMAND, CUSTOMER_SOURCE, CUSTOMER_BRAND, STYLES, FAMILY],
  ...[BUDGET, OCCUPATION, DECORATION_TYPE],
]

/**
 * A function, so that each form gets an object and an attachment list of its own. Its keys are
 * also the filter in `toCustomerForm`: a property added here is loaded from the file and sent with
 * the request.
 */
const blank = () => ({
  id: '',
  name: '',
  tel: '',
  customerDemand: '',
  brandCategorys: '',
  customerSource: '',
  customerSourceNotes: '',
  secondaryCustomerSource: '',
  thirdReferee: '',
  thirdRefereeCompany: '',
  familyMember: '',
  customerBudget: '',
  decorationStyles: '',
  remark: '',
  customerOccupation: '',
  tagIds: '',

  address: '',
  addressLng: '',
  addressLat: '',
  region: '',
  regionName: '',
  houseProjectName: '',
  houseNum: '',
  houseArea: '',
  houseTypeDescription: '',
  houseTypeAttachmentList: [] as UploadedFile[],
  decorationType: '',
  hasCheckIn: false,
})

/** What the form edits of a customer's file. */
export type CustomerForm = ReturnType<typeof blank>

export function toCustomerForm(file: Partial<Customer> = {}): CustomerForm {
  const empty = blank()
  // Keeps what the form knows. `id` is among the keys, so a stored file keeps its identity, while
  // a new one starts with an empty id.
  const known = Object.entries(file).filter(([name]) => name in empty)
  // Values of the file go over the blank ones. The budget comes last because it must be text
  // whatever the file holds: 3 becomes '3', 0 becomes '0' and a missing one becomes ''.
  return { ...empty, ...Object.fromEntries(known), customerBudget: String(file.customerBudget ?? '') }
}

/** Kinds of rooms that an old file lacks stay away. */
function allCounted(description: string) {
  const counts = roomCounts(description)
  // With a description, only the kinds it names are written: 'livingroom-2,bedroom-' gives
  // 'livingroom-2,bedroom-0'. Without one, `undefined` leaves the choice of kinds to
  // `describeRooms`, which then writes them all.
  return describeRooms(counts, description ? Object.keys(counts) : undefined)
}

/**
 * Tags leave as a list, '2,5' as ['2', '5'], while other multiple choices such as `customerDemand`
 * stay comma-separated text.
 */
export const toCustomerRequest = ({ tagIds, houseTypeDescription, ...form }: CustomerForm) => ({
  ...form,
  tagIds: splitCodes(tagIds),
  houseTypeDescription: allCounted(houseTypeDescription),
})

/**
 * Compares whole codes after splitting, so 'soft,customization' matches but a longer code that
 * merely contains the word does not.
 */
const wantsFurniture = ({ customerDemand }: CustomerForm) => splitCodes(customerDemand).includes(CUSTOM_FURNITURE)

/**
 * A masked number such as '138****7777' is accepted as it stands, since its hidden digits can't be
 * tested. A full one must be a mobile number: '12800007777' fails.
 */
export const customerChecks = ({ tel }: CustomerForm): Check[] => [
  [isMasked(tel) || isMobilePhone(tel), '手机号码格式不正确'],
]

interface Context extends Pick<FieldContext, 'dictionary'> {
  /** Whose phone number it is. */
  owner: PhoneOwner
  /**
   * Locks the source but leaves the secondary source open.
   */
  hasFixedSource: boolean
  /** What the company has set up for itself. */
  tags: KitOption<string>[]
  /**
   * Given ready-made, unlike the main sources, which come from a dictionary.
   */
  secondarySources: KitOption<string>[]
  /**
   * Stands in the second group ahead of its further rows; checks on required fields reach these
   * rows too.
   */
  location: DocFields<CustomerForm>
}

export function customerFields(doc: CustomerForm, context: Context): DocFields<CustomerForm> {
  const { dictionary, owner, hasFixedSource, tags, secondarySources, location } = context
  // Read from the form at each call, so the rows must be built again after the source changes.
  // Nothing here empties a row that disappears: its value stays in the form and goes out with the
  // request.
  const isReferred = doc.customerSource === REFERRED
  return [
    {
      is: 'group',
      label: '基本个人信息',
      fields: [
        { is: 'line', label: '姓名', required: '姓名不能为空', key: 'name', placeholder: '请输入姓名' },
        {
          is: 'phone',
          label: '手机号码',
          required: '手机号码不能为空',
          key: 'tel',
          placeholder: '请输入手机号码',
          owner,
        },
        {
          is: 'several',
          label: '意向需求',
          key: 'customerDemand',
          options: dictionary(CUSTOMER_DEMAND),
        },
        {
          is: 'choice',
          label: '客户来源',
          key: 'customerSource',
          options: offered(dictionary(CUSTOMER_SOURCE), doc.customerSource),
          disabled: hasFixedSource,
        },
        { is: 'choice', label: '二级客户来源', key: 'secondaryCustomerSource', options: secondarySources },
        doc.customerSource === SOURCE_WITH_NOTES && {
          is: 'line',
          label: '客户来源备注',
          required: '客户来源备注不能为空',
          key: 'customerSourceNotes',
          placeholder: '请输入客户来源备注',
          max: 10,
        },
        wantsFurniture(doc) && {
          is: 'several',
          label: '意向品牌品类',
          required: '意向品牌品类不能为空',
          key: 'brandCategorys',
          options: dictionary(CUSTOMER_BRAND),
        },
      ],
      more: [
        { is: 'choice', label: '客户职业', key: 'customerOccupation', options: dictionary(OCCUPATION) },
        isReferred && {
          is: 'line',
          label: '第三方推荐人',
          required: '第三方推荐人不能为空',
          key: 'thirdReferee',
          placeholder: '请输入第三方推荐人',
        },
        isReferred && {
          is: 'line',
          label: '第三方推荐公司',
          required: '第三方推荐公司不能为空',
          key: 'thirdRefereeCompany',
          placeholder: '请输入第三方推荐公司',
        },
        { is: 'choice', label: '家庭成员', key: 'familyMember', options: dictionary(FAMILY) },
        { is: 'choice', label: '客户预算 (元)', key: 'customerBudget', options: dictionary(BUDGET) },
        { is: 'several', label: '客户标签', key: 'tagIds', options: tags },
        { is: 'several', label: '装修风格', key: 'decorationStyles', options: dictionary(STYLES) },
        { is: 'text', label: '备注', key: 'remark', placeholder: '请输入备注' },
      ],
    },
    {
      is: 'group',
      label: '房屋信息',
      fields: location,
      more: [
        { is: 'number', label: '房本面积 (㎡)', key: 'houseArea', placeholder: '请输入面积' },
        { is: 'rooms', label: '户型', key: 'houseTypeDescription' },
        { is: 'files', label: '原始户型图', key: 'houseTypeAttachmentList' },
        { is: 'choice', label: '装修类型', key: 'decorationType', options: dictionary(DECORATION_TYPE) },
        { is: 'radio', label: '是否已交房', key: 'hasCheckIn', options: trueOrFalse },
      ],
    },
  ]
}
