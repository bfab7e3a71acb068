import {
  apiWorkbenchesCustomerCount,
  apiWorkbenchesProjectCount,
  apiWorkbenchesSupervisionCount,
} from '@/api/workbench'
import type { PageParams } from '@/core/navigation'

export interface WorkbenchCounter {
  name: string
  /** Field of the counts, and end of the permission code. */
  key: string
  /** Filters that the opened list starts with. */
  query: PageParams
  /** Something has gone wrong on each record that it counts. */
  urgent?: boolean
}

export interface CounterPanel {
  title: string
  /** The panel's part of the permission codes. */
  segment: string
  load: typeof apiWorkbenchesProjectCount
  /** The list of the customer tab in which the counted records stand. */
  list: { tab: 'service' | 'worksite'; codes: string }
  counters: WorkbenchCounter[]
}

const CUSTOMERS = { tab: 'service', codes: '/project/service' } as const
const SITES = { tab: 'worksite', codes: '/project/project' } as const

const atNode = (name: string, key: string, node: string) => ({ name, key, query: { serviceNodeList: node } })

/** Orders to be signed for stand on a page of their own. */
export const SIGN_OFF = 'daiQianShou'

export const PANELS: CounterPanel[] = [
  {
    title: '客户服务',
    segment: 'customerServer',
    load: apiWorkbenchesCustomerCount,
    list: CUSTOMERS,
    counters: [
      { name: '待跟进', key: 'daiGenJin', query: { followStatusList: '0,2' } },
      atNode('待派尺', 'daiPaiChi', 'n_weipaichi'),
      atNode('待量尺', 'daiLiangChi', 'n_liangchi'),
      atNode('待出图', 'daiChuTu', 'n_chutu'),
      atNode('待报价', 'daiBaoJia', 'n_baojia'),
      atNode('待签合同', 'daiHeTongQianDing', 'n_hetongqianding'),
      { name: '待收款', key: 'daiShouKuan', query: { isReceiptCompleted: false } },
      { name: '待选材', key: 'daiXuanCai', query: { materialSelectStatusList: '0,1' } },
      atNode('项目发起', 'xiangMuFaQi', 'n_project_start'),
      { name: '主材下单', key: 'zhuCaiXiaDan', query: { materialOrderStatusList: '0,1' } },
    ],
  },
  {
    title: '施工管理',
    segment: 'constructionManagement',
    load: apiWorkbenchesProjectCount,
    list: SITES,
    counters: [
      { name: '待开工', key: 'daiKaiGong', query: { constructionStatus: 1 } },
      { name: '施工中', key: 'shiGongZhong', query: { constructionStatus: 0 } },
      { name: '待整改', key: 'daiZhengGai', query: { rectificationStatus: 'TODO' }, urgent: true },
      { name: '施工延期', key: 'shiGongYanQi', query: { constructionStatus: 0, extensionStatus: 1 }, urgent: true },
      { name: '竣工延期', key: 'junGongYanQi', query: { constructionStatus: 0, extensionStatus: 2 }, urgent: true },
      { name: '已停工', key: 'yiTingGong', query: { constructionStatus: 5 } },
      { name: '待出库', key: 'daiChuKuApp', query: { waitingOutbound: true } },
      { name: '待签收', key: SIGN_OFF, query: { statusList: '300,301,400' } },
    ],
  },
  {
    title: '工地云监理',
    segment: 'constructionSupervision',
    load: apiWorkbenchesSupervisionCount,
    list: SITES,
    counters: [
      { name: '设备在线', key: 'sheBeiZaiXian', query: { cameraOnlineStatus: 'online' } },
      { name: '设备离线', key: 'sheBeiLiXian', query: { cameraOnlineStatus: 'offline' }, urgent: true },
    ],
  },
]
