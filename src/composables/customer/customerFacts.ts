/*
 * Turns a customer and the labels already looked up for its codes into rows for display, in the
 * order in which they are listed. Both functions are pure: the raw record supplies free text and
 * the conditions for a row, the labels supply the readable names. Rows with a slot leave their
 * drawing to whoever renders them.
 */
import type { Customer } from '@/api/customer'
import { formatDate } from '@/core/date'
import type { InfoRow } from '@/core/kit'
import type { customerLabels } from '../record/customerLabels'

type Labels = ReturnType<typeof customerLabels>

/** "80,100" reads 80-100 with its unit. */
const range = (text: string | undefined, unit: string) => text && `${text.replace(',', '-')} （${unit}）`

/** What everybody who opens the file wants to see. */
export function customerFacts(customer: Customer, labels: Labels): InfoRow[] {
  // The default lets a customer without demands pass through split below. That compares whole
  // entries, so "customization" counts within a comma-separated list but not as part of a longer
  // word.
  const { salesman, shopName, tagNames, secondaryCustomerSource, customerDemand = '' } = customer
  // For a lost order the reason and the remark stand on separate lines; filter drops a missing
  // one, so no blank line is left.
  return [
    { label: '服务节点', value: labels.serviceNodeName, tone: 'brand' },
    {
      label: '弃单原因',
      value: [customer.lostReason, customer.lostRemark].filter(Boolean).join('\n'),
      when: customer.customerStatus === 'customer_lose',
      tone: 'danger',
    },
    { label: '归属导购', value: salesman, half: true },
    { label: '归属门店', value: shopName, half: true },
    { label: '意向需求', value: labels.customerDemandList.join(), slot: 'tags' },
    { label: '客户标签', value: tagNames, slot: 'tags' },
    { label: '客户来源', value: labels.customerSourceName, slot: 'tags' },
    { label: '二级客户来源', value: secondaryCustomerSource, slot: 'tags', when: !!secondaryCustomerSource },
    {
      label: '意向品牌品类',
      value: labels.brandCategoryList.join(),
      slot: 'tags',
      when: customerDemand.split(',').includes('customization'),
    },
  ]
}

/** The rest: the person, and the house that is to be decorated. */
export function customerProfile(customer: Customer, labels: Labels): InfoRow[] {
  const { customerSource, familyMember, houseArea, creator = '', createTime } = customer
  // Both referrer rows depend on this one source code; any other source hides them, even if the
  // fields are filled.
  const isReferred = customerSource === '103'
  // An empty budget, area or family size stays empty instead of showing a lone unit: "3" reads 3人,
  // "" stays "". A hasCheckIn that is missing reads 否, just like false.
  return [
    { label: '第三方推荐人', value: customer.thirdReferee, when: isReferred },
    { label: '第三方推荐公司', value: customer.thirdRefereeCompany, when: isReferred },
    { label: '建档', value: `${creator} ${formatDate(createTime, 'yyyy-MM-dd HH:mm')}` },
    { label: '客户职业', value: labels.customerOccupationName },
    { label: '家庭成员', value: familyMember && `${familyMember}人` },
    { label: '装修风格', value: labels.decorationStylesName },
    { label: '客户预算', value: range(labels.customerBudgetName, '元') },
    { label: '备注', value: customer.remark },
    { label: '详细地址', value: customer.address },
    { label: '楼盘名称', value: customer.houseProjectName },
    { label: '楼栋门牌号', value: customer.houseNum },
    { label: '房本面积', value: range(houseArea, '㎡') },
    { label: '户型', value: labels.houseTypeName },
    { label: '原始户型图', slot: 'plans' },
    { label: '装修类型', value: labels.decorationTypeName },
    { label: '是否已交房', value: customer.hasCheckIn ? '是' : '否' },
  ]
}
