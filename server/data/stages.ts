import { dictionaries } from './dictionaries.ts'
import { positions, type PositionType } from './positions.ts'

/** Kinds of task, in the order of their codes, with who usually sees to them. */
const KINDS: Record<string, PositionType[]> = {
  播报: ['ProjectManager'],
  巡检: ['EngineeringHousekeeper'],
  验收: ['ProjectManager', 'EngineeringHousekeeper'],
  复尺: ['Designer'],
  收款: ['ShoppingGuide', 'Finance', 'SystemAdministrator'],
  付款: ['Finance', 'SystemAdministrator'],
  下单: ['ShoppingGuide', 'Designer'],
}
export const taskKinds = Object.keys(KINDS)

/** What is done at each stage of a site: kind, name and working days. */
const WORK: Record<string, string> = {
  node_start: '播报 现场交底 1, 播报 成品保护 1',
  node_demolition: '播报 墙体拆除 4, 播报 垃圾清运 1, 复尺 拆改后复尺 1',
  node_plumbing: '播报 水电放样定位 2, 下单 水电主材下单 1, 播报 水电管路敷设 7, 巡检 水电工艺巡检 1, 验收 水电验收 1',
  node_waterproof: '播报 防水涂刷 2, 播报 闭水试验 2, 验收 防水验收 1',
  node_masonry: '收款 中期款收取 1, 播报 墙地砖铺贴 10, 巡检 泥瓦工艺巡检 1, 验收 泥瓦验收 1',
  node_carpentry: '播报 吊顶安装 5, 复尺 柜体复尺 1, 验收 木作验收 1',
  node_painting: '播报 墙面找平 5, 播报 乳胶漆涂刷 5, 验收 油漆验收 1',
  node_install: '播报 柜体木门安装 5, 播报 洁具灯具安装 3, 巡检 安装巡检 1, 付款 劳务工资付款 1',
  node_finish: '播报 保洁清场 1, 验收 竣工验收 1, 收款 尾款收取 1',
}

const valueOf = (position: PositionType) => Object.keys(positions).indexOf(position) + 1

let day = 0
/** The stages of every site in their order. Each task has its first day, counted from 0, and its length. */
export const stages = dictionaries.root_erp_project_template_node_type!.map(({ value, label }) => ({
  nodeType: value,
  name: label,
  postIdList: [valueOf('ProjectManager')],
  tasks: WORK[value]!.split(', ').map((entry) => {
    const [kind = '', name = '', days] = entry.split(' ')
    const task = {
      name,
      type: taskKinds.indexOf(kind) + 1,
      postIdList: KINDS[kind]!.map(valueOf),
      day,
      days: Number(days),
    }
    day += task.days
    return task
  }),
}))
export const totalDays = day

/** The stage that a site is in once so much of its time, from 0 to 1, has passed. */
export const stageAt = (progress: number) =>
  stages.findLast(({ tasks }) => tasks[0]!.day <= progress * totalDays)!.nodeType
