/*
 * Holds the tools offered on the workbench and opens the one that is tapped. An entry can be
 * restricted in two ways: one code governs its listing, while the other codes are checked on
 * opening, against a callback that tells which codes the user holds. An entry that passes is
 * pushed by its route, with page parameters only if it has a web address.
 */
import { showToast } from '@/core/feedback'
import { push } from '@/core/navigation'
import type { RouteName } from '@/core/routes'
import { envConfig } from '@/core/config'

interface ToolboxEntry {
  label: string
  icon: string
  route: RouteName
  /** Listed only for users who hold this code. */
  permission?: string
  /** One of these codes is needed once the entry is tapped. */
  needs?: string[]
  /** Shown by the route of web pages. */
  address?: string
}

export const TOOLBOX: ToolboxEntry[] = [
  { label: '项目结算', icon: 'xiangmujiesuan', route: 'project-Manager-settlement-list' },
  { label: '劳务工资', icon: 'gongrengongzi', route: 'worker-wages-settlement-list' },
  {
    label: '工作汇报',
    icon: 'gongzuohuibao',
    route: 'report-work-list',
    permission: '/workbench/toolbox/report-work-list',
  },
  { label: '操作指引', icon: 'caozuozhiyin', route: 'operating-instructions-list' },
  { label: '小区扫楼', icon: 'xiaoqusaolou', route: 'houses-list', needs: ['/houses/manage', '/houses/realEstate'] },
  { label: '工地报名', icon: 'gongdibaoming', route: 'project-introduce-apply-list' },
  { label: '物料库', icon: 'wuliaoku', route: 'material-store', permission: '/materialManage' },
  { label: '打卡记录', icon: 'daka1', route: 'clock-in-record', permission: '/workbench/toolbox/clock-in-record' },
  { label: '智能外呼', icon: 'dianhua', route: 'outbound-statistics' },
  {
    label: '意见反馈',
    icon: 'xiugai',
    route: 'h5',
    address: `${envConfig.aiUrl}/terminal-web/#/pages/feedback/index?systemCode=erp`,
  },
  { label: '其他审核', icon: 'jiandang', route: 'other-approval', permission: '/workbench/toolbox/other-approval' },
]

export function openToolboxEntry(entry: ToolboxEntry, holds: (code: string) => boolean) {
  const { route, needs, address, label } = entry
  // One code is enough: a user who holds just "/houses/realEstate" gets into "houses-list".
  // Entries without needs skip the check, and permission is not looked at here.
  if (needs && !needs.some(holds)) return showToast('暂无使用权限')
  return push(route, address ? { isUc: 1, url: address, title: label } : {})
}
