/*
 * Builds the list of tabs for a customer's file from the user's position and rights. The position
 * decides whether the two tabs about money are there at all, while single rights thin out the tags
 * of the contract tab and decide on '重要文件'. The order of the list matters, since the first tab is
 * where a request for an absent one ends up.
 */
import { seesMoney } from '@/composables/record/positions'
import type { CustomerContext } from '@/composables/record/recordContext'
import type { RecordTab } from '@/composables/record/useRecordTabs'

/** The tabs of a customer's file as this user gets them. */
export function customerTabs(can: CustomerContext['can'], position?: string): RecordTab[] {
  const contracts = [
    { name: '合同', code: 'hetong', right: 'contract' },
    { name: '报价', code: 'baojia', right: 'quote' },
  ]
  // A tab that needs rights stays in the list even when no tag is left, so that it can be shown as
  // denied rather than vanish.
  const money: RecordTab[] = [
    {
      title: '合同报价',
      name: 'ContractQuotation',
      needsRights: true,
      tags: contracts.filter(({ right }) => can(`contractQuotation/${right}`)),
      opensOnFirst: true,
    },
    {
      title: '收支明细',
      name: 'PaymentRecords',
      needsRights: true,
      tags: [
        { name: '收退款明细', code: 'collectAndRefund' },
        { name: '收款计划', code: 'collectPlan' },
        { name: '请款明细', code: 'requestFunds' },
      ],
    },
  ]
  return [
    { title: '互动轨迹', name: 'InteractTrail' },
    { title: '服务团队', name: 'ServiceTeam' },
    { title: '图纸资料', name: 'DrawingInfo' },
    ...(seesMoney(position) ? money : []),
    { title: '跟进记录', name: 'FollowupRecords' },
    { title: '扫楼记录', name: 'HouseRecords' },
    { title: '选材清单', name: 'SelectionList' },
    { title: '定制下单', name: 'CustomizedOrdering' },
    { title: '通话记录', name: 'CallLogList' },
    ...(can('importantFile') ? [{ title: '重要文件', name: 'ImportantFile' }] : []),
    { title: '竣工信息', name: 'CompletionInfo' },
  ]
}
