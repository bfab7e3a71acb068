import { collection, type Database } from '../database.ts'
import type { Random } from '../random.ts'
import { projects } from './customers.ts'
import type { Project } from './projects.ts'
import { scopeFilter } from './scopes.ts'
import { staff, type Staff } from './staff.ts'

type Template = [kind: string, title: string, content: string, subject: (site: Project) => string]

const site = ({ id }: Project) => id
const nothing = () => 'null'

/** Every kind of message but those about approvals, which come with them: what it is about stands behind its type in the business id. */
const TEMPLATES: Template[] = [
  ['newTask', '任务通知', '{site}有新的待办任务，请及时处理。', site],
  ['rectification', '整改通知', '{site}收到整改单：卫生间墙砖空鼓，请三日内完成整改。', site],
  ['projectTaskDelay', '延期提醒', '{site}的水电工程已超出计划完成时间，请关注。', site],
  ['deviceOffline', '设备离线', '{site}的摄像头已离线超过两小时，请检查电源与网络。', site],
  ['customerPage', '跟进提醒', '您今天有客户需要跟进，请合理安排时间。', nothing],
  ['constructDelay', '施工延期提醒', '{site}施工进度落后于计划，请尽快调整。', site],
  ['broadcastUnqualified', '播报提醒', '上周有工地播报次数未达标，点击查看详情。', () => '1'],
  ['newProject', '开工通知', '{site}已分配给您，请尽快查看项目资料。', site],
  ['dispatch', '派尺通知', '{site}已派尺，请与业主约定量房时间。', ({ customerId }) => `null_${customerId}`],
  ['penaltyTicket', '罚单通知', '{site}因现场吸烟收到罚单一张。', site],
  [
    'projectModify',
    '变更通知',
    '{site}有一份项目变更，请核对合同与报价。',
    ({ id, customerId }) => `${id}_${customerId}`,
  ],
  ['deviceProblem', '监控巡检提醒', '{site}发现问题：材料堆放混乱，请跟进处理。', site],
  ['tipAdd', '注意事项提醒', '{site}新增注意事项：周末禁止噪音施工。', ({ customerId }) => customerId],
  ['receiptReminder', '签收提醒', '{site}的辅料已全部出库，请到场签收。', ({ id }) => `pickingOrder_${id}41`],
  ['stopOrReturnProject', '停工通知', '{site}因业主原因申请停工。', site],
  ['inspectionUnqualified', '巡检提醒', '上周有工地巡检次数未达标，点击查看详情。', () => '2'],
  ['completeDelay', '竣工延期提醒', '{site}已超过计划竣工日期。', site],
  ['supplierReturn', '退货通知', '{site}的主材单有供应商退回，请查看。', ({ id }) => `saleOrder_${id}44`],
  ['splitOrderFailure', '拆单失败提醒', '{site}的主材单拆单失败，请重新拆单。', ({ id }) => `saleOrder_${id}44`],
  ['stockAlerts', '库存提醒', '防水涂料（20kg）库存低于安全库存，请及时补货。', nothing],
  ['deviceOffline', '设备续费', '{site}的摄像头流量将在七天后到期，请及时续费。', site],
]
const UNREAD = 10

function messagesFor(db: Database, random: Random, user: Staff) {
  const mine = projects(db).filter(scopeFilter(db, user, 'myServe'))
  const sites = mine.length ? mine : projects(db)
  if (!sites.length) return []
  return [...TEMPLATES, ...TEMPLATES].map(([kind, title, content, subject], index) => {
    const about = random.pick(sites)
    return {
      id: `${user.id}${String(index + 1).padStart(3, '0')}`,
      userId: user.id,
      title,
      content: content.replace('{site}', `【${about.name}】`),
      msgStatus: index < UNREAD ? 'NEW' : 'READ',
      msgTypeName: /审核|设备离线|设备续费|提醒|通知/.exec(title)![0],
      businessId: `${kind}_${subject(about)}`,
      createDt: db.day(-1 - Math.floor(index / 3), 17 - (index % 3) * 3, random.whole(0, 59)),
    }
  })
}

/** Everybody's messages. */
export const messages = collection('messages', (db, random) =>
  staff(db).flatMap((user) => messagesFor(db, random, user)),
)
