/*
 * Works out which tabs a site page offers from the user's position, rights and number of open
 * rectifications. The general tabs are the same for everybody, apart from the important files, and
 * the money tabs are put in among them after a check of the position. Nothing is kept between
 * calls, so the caller gets a current list by calling again when rights or the count change.
 */
import { OUTSIDE, seesMoney } from '@/composables/record/positions'
import type { SiteContext } from '@/composables/record/recordContext'
import type { RecordTab, SubTag } from '@/composables/record/useRecordTabs'
import { feedTags } from '@/composables/site/recordKinds'

/**
 * The codes are what a page's parameters name as the view; a followId leads to problem.
 */
const VIEWS: SubTag[] = [
  { name: '现场巡检', code: 'scene' },
  { name: '监控巡检记录', code: 'monitor' },
  { name: '巡检问题', code: 'problem' },
]

interface Viewer {
  can: SiteContext['can']
  position?: string
  openRectifications: number
}

/** Contracts and payments, as far as they are the user's business. */
function moneyTabs({ can, position = '' }: Viewer): RecordTab[] {
  // Shared by both cases below, so that a link to PaymentRecords finds its tab for outside
  // positions as well.
  const payments = { title: '收支明细', name: 'PaymentRecords', needsRights: true }
  const requests = { name: '请款明细', code: 'requestFunds' }
  // People of other companies come back to what they have asked for themselves, and see nothing else of the money.
  if (OUTSIDE.includes(position)) return [{ ...payments, hidden: true, tags: [requests] }]
  // A missing right shows in two ways below: contract and quotation stay in the list marked as
  // denied, whereas the two collection tags are left out. Without either collection right,
  // requestFunds comes first.
  if (!seesMoney(position)) return []
  return [
    {
      title: '合同报价',
      name: 'ContractQuotation',
      needsRights: true,
      opensOnFirst: true,
      tags: [
        { name: '合同', code: 'hetong', denied: !can('checkContractQuotation/checkContract') },
        { name: '报价', code: 'baojia', denied: !can('checkContractQuotation/checkQuotation') },
      ],
    },
    {
      ...payments,
      tags: [
        ...(can('viewCollectAndRefund') ? [{ name: '收退款明细', code: 'collectAndRefund' }] : []),
        ...(can('viewCollectPlan') ? [{ name: '收款计划', code: 'collectPlan' }] : []),
        requests,
        { name: '请款计划', code: 'reqfundPlan' },
      ],
    },
  ]
}

/** The tabs of a site as this user gets them. */
export function siteTabs(viewer: Viewer): RecordTab[] {
  // The count appears twice, on the broadcast tab and on the rectification tag within it.
  const { can, openRectifications } = viewer
  return [
    {
      title: '项目播报',
      name: 'ProjectMoments',
      badge: openRectifications,
      tags: feedTags({ inspection: { views: VIEWS }, rectification: { badge: openRectifications } }),
    },
    { title: '图纸资料', name: 'DrawingInfo' },
    { title: '服务团队', name: 'ServiceTeam' },
    ...moneyTabs(viewer),
    { title: '打卡记录', name: 'CheckInRecords' },
    { title: '选材清单', name: 'SelectionList' },
    {
      title: '下料清单',
      name: 'BlankingList',
      tags: [
        { name: '料单', code: 'materialList' },
        { name: '明细', code: 'blankingDetail' },
      ],
    },
    { title: '定制下单', name: 'CustomizedOrdering' },
    ...(can('importantFile') ? [{ title: '重要文件', name: 'ImportantFile' }] : []),
    { title: '竣工信息', name: 'CompletionInfo' },
  ]
}
