/*
 * Fills each staff member's inbox with reminders drawn from the state of sites, customers and
 * documents. REMINDERS pairs a text with a function that finds its subjects for a reader; remind
 * picks from these, mixes the kinds and dates the messages. This happens once, at the beginning,
 * over one shared list of joined sites. The route for sites without a weekly broadcast or
 * inspection works on the current data instead, with the same untold that decides on those
 * reminders.
 */
import { seesMoney } from '../../src/composables/record/positions.ts'
import { contracts } from '../data/contracts.ts'
import { customers, projects } from '../data/customers.ts'
import { mainMaterials } from '../data/materials.ts'
import { messages } from '../data/messages.ts'
import { BUILDING, STOPPED, WAITING } from '../data/projects.ts'
import { scopeFilter } from '../data/scopes.ts'
import { staff, type Staff } from '../data/staff.ts'
import { tips } from '../data/tips.ts'
import { atBeginning, type Database } from '../database.ts'
import type { StoredDocument } from '../documents.ts'
import { broadcasts } from '../documents/broadcasts.ts'
import { inspections } from '../documents/inspections.ts'
import { saleReturns } from '../documents/materialReturns.ts'
import { penalties } from '../documents/penalties.ts'
import { pickingOrders } from '../documents/pickingOrders.ts'
import { saleOrders } from '../documents/saleOrders.ts'
import { isUnsigned } from '../documents/signing.ts'
import { sharesOf } from '../documents/splitOrders.ts'
import { Random } from '../random.ts'
import { pageOf, type Service } from '../service.ts'
import { matchesCustomerFilters } from './customers.ts'
import { sitesToSeeTo } from './plan.ts'
import { matchesProjectFilters, withOwner } from './projects.ts'

const shownSites = (db: Database) => projects(db).map((site) => withOwner(db, site))

/** Somebody with the sites that they serve; whoever serves none looks after them all. */
function readerOf(db: Database, user: Staff, all = shownSites(db)) {
  // The default for all joins every site anew; whoever makes many readers should pass the list in.
  // The fallback to managed sites applies when not a single site is served, so one served site is
  // enough to leave the managed ones out.
  const served = all.filter(scopeFilter(db, user, 'myServe'))
  return { db, user, sites: served.length ? served : all.filter(scopeFilter(db, user, 'myManage')) }
}
type Reader = ReturnType<typeof readerOf>

/** What a reminder is about: its name, and what stands behind the kind in the business id. */
type Subjects = (reader: Reader) => { name: string; id: string }[]

/**
 * A joined site already has the name and id that a subject needs, so it is returned as it is. The
 * filters are those of the site list, so a reminder and the list agree on what counts.
 */
const sitesWith =
  (filters: Record<string, unknown>): Subjects =>
  ({ sites }) =>
    sites.filter((site) => matchesProjectFilters(site, filters))

const customersWith =
  (filters: Record<string, unknown>): Subjects =>
  ({ db, user }) => {
    // The scope filter looks for a customerId, which a customer does not carry under that name;
    // the copy below supplies it. The id gets 'null' in the place of a project, so customer 7
    // under customerPage ends as 'customerPage_null_7'.
    const isServed = scopeFilter(db, user, 'myServe')
    return customers(db)
      .filter((customer) => isServed({ ...customer, customerId: customer.id }))
      .filter((customer) => matchesCustomerFilters(customer, filters))
      .map(({ id, name }) => ({ name, id: `null_${id}` }))
  }

/** What is on record about the sites. */
const recordsOf =
  <Entry extends { customerId?: string }>(read: (db: Database) => Entry[], idOf: (entry: Entry) => string): Subjects =>
  ({ db, sites }) =>
    read(db).flatMap((entry) => {
      // Records are tied to sites through the customer. One whose customer has no site among the
      // reader's is dropped, which also keeps other people's records out of the inbox.
      const site = sites.find(({ customerId }) => customerId === entry.customerId)
      return site ? { name: site.name, id: idOf(entry) } : []
    })

/** What is written about every site under construction once a week, by the batch that a reminder names. */
const WEEKLY: Partial<Record<string, (db: Database) => StoredDocument[]>> = { 1: broadcasts, 2: inspections }

/** The sites of which it has not been. */
function untold({ db, sites }: Reader, batch: string) {
  // A batch other than 1 or 2 has no documents to go by and gives an empty list.
  const read = WEEKLY[batch]
  if (!read) return []
  // Counts from seven days back; an older document leaves the site untold again.
  const told = read(db).filter(({ createTime }) => createTime >= db.day(-7))
  const isTold = (id: string) => told.some(({ projectId }) => projectId === id)
  // Sites not yet started, stopped or finished are passed over, since nothing weekly is expected
  // of them.
  return sites.filter(({ id, constructionStatus }) => constructionStatus === BUILDING && !isTold(id))
}
const sitesWithTasks: Subjects = ({ db, user, sites }) => {
  // Asks once for the ids of the sites with tasks, then keeps the reader's own among them.
  const waiting = sitesToSeeTo(db, user)
  return sites.filter(({ id }) => waiting.has(id))
}

/** Nobody is asked to check what they may not see. */
const forThoseWhoSeeMoney =
  (subjects: Subjects): Subjects =>
  (reader) =>
    seesMoney(reader.user.position.type) ? subjects(reader) : []

/**
 * However many sites are untold, one reminder comes out. Its name can be empty because these texts
 * have no '{}' to fill. The id is the batch, so 'broadcastUnqualified_1' carries the batchId that
 * unqualifiedProjects takes.
 */
const batchOf =
  (batch: string): Subjects =>
  (reader) =>
    untold(reader, batch).length ? [{ name: '', id: batch }] : []

/** Every kind of message but those about approvals, which come with them. */
const REMINDERS: [kind: string, title: string, content: string, subjects: Subjects][] = [
  ['newTask', '任务通知', '{}有新的待办任务，请及时处理。', sitesWithTasks],
  ['rectification', '整改通知', '{}收到整改单，请按期完成整改。', sitesWith({ rectificationStatus: 'TODO' })],
  ['projectTaskDelay', '延期提醒', '{}有任务已超出计划完成时间，请关注。', sitesWith({ extensionStatus: 1 })],
  ['deviceOffline', '设备离线', '{}的摄像头已离线，请检查电源与网络。', sitesWith({ cameraOnlineStatus: 'offline' })],
  ['customerPage', '跟进提醒', '{}待跟进，请合理安排时间。', customersWith({ nextFollowupDt: ['today'] })],
  ['constructDelay', '施工延期提醒', '{}施工进度落后于计划，请尽快调整。', sitesWith({ extensionStatus: 1 })],
  ['broadcastUnqualified', '播报提醒', '近一周有工地没有播报，点击查看详情。', batchOf('1')],
  ['newProject', '开工通知', '{}待开工，请尽快查看项目资料。', sitesWith({ constructionStatus: WAITING })],
  ['dispatch', '派尺通知', '{}已派尺，请与业主约定量房时间。', customersWith({ serviceNodeList: ['n_liangchi'] })],
  ['penaltyTicket', '罚单通知', '{}收到罚单一张。', recordsOf(penalties, ({ projectId }) => projectId!)],
  [
    'projectModify',
    '变更通知',
    '{}有一份项目变更，请核对合同与报价。',
    forThoseWhoSeeMoney(
      recordsOf(
        (db) => contracts(db).filter(({ contractChangeType }) => contractChangeType),
        ({ projectId, customerId }) => `${projectId}_${customerId}`,
      ),
    ),
  ],
  ['deviceProblem', '监控巡检提醒', '{}发现问题，请跟进处理。', sitesWith({ deviceBindStatus: 'BING' })],
  ['tipAdd', '注意事项提醒', '{}新增注意事项，请查看。', recordsOf(tips, ({ customerId }) => customerId)],
  [
    'receiptReminder',
    '签收提醒',
    '{}的辅料已出库，请到场签收。',
    recordsOf(
      (db) => pickingOrders(db).filter(isUnsigned),
      ({ id }) => `pickingOrder_${id}`,
    ),
  ],
  ['stopOrReturnProject', '停工通知', '{}已停工。', sitesWith({ constructionStatus: STOPPED })],
  ['inspectionUnqualified', '巡检提醒', '近一周有工地没有巡检，点击查看详情。', batchOf('2')],
  ['completeDelay', '竣工延期提醒', '{}已超过计划竣工日期。', sitesWith({ extensionStatus: 2 })],
  [
    'supplierReturn',
    '退货通知',
    '{}的主材单有退货，请查看。',
    recordsOf(saleReturns, ({ orderId }) => `saleOrder_${orderId}`),
  ],
  [
    'splitOrderFailure',
    '拆单失败提醒',
    '{}的主材单拆单失败，请重新拆单。',
    recordsOf(
      (db) => saleOrders(db).filter((order) => 'splitOrderFailure' in sharesOf(db, order)),
      ({ id }) => `saleOrder_${id}`,
    ),
  ],
  [
    'stockAlerts',
    '库存提醒',
    '{}已无库存，请及时补货。',
    () => mainMaterials.filter(({ supplierId, stock }) => !supplierId && !stock),
  ],
  [
    'deviceOffline',
    '设备续费',
    '{}的摄像头流量将在七天后到期，请及时续费。',
    sitesWith({ cameraOnlineStatus: 'online' }),
  ],
]
/** Of each kind. */
const MOST = 2
/**
 * Counted over a person's whole list, not by kind: the first ten are new, the rest read.
 */
const UNREAD = 10

/**
 * Builds one person's messages, newest first. Kinds without subjects add nothing, so the length
 * differs from person to person. The number after the user's id is padded to three digits, '001'
 * for the first.
 */
function remind(reader: Reader) {
  const { db, user } = reader
  // Made from the user's id, so that each person has draws of their own.
  const random = new Random(`${user.id} reminders`)
  const chosen = REMINDERS.map(([kind, title, content, subjects]) =>
    random.some(subjects(reader), MOST).map(({ name, id }) => ({
      title,
      content: content.replace('{}', `【${name}】`),
      businessId: `${kind}_${id}`,
    })),
  )
  // Takes the first reminder of each kind, then the second: kinds with a1 a2, b1 and c1 c2 give
  // a1, b1, c1, a2, c2. This spreads the unread ones at the top over many kinds; joining the kinds
  // one after another would fill them with pairs.
  const all = Array.from({ length: MOST }, (_, turn) => chosen.flatMap((reminders) => reminders[turn] ?? [])).flat()
  // Three messages fall on a day, at 17, 14 and 11 o'clock: index 0 to 2 lie one day back, index 3
  // is two days back at 17 again. The minutes are random but cannot upset the order, as the hours
  // are three apart. The type name is cut from the title, '延期提醒' giving '提醒', so each title in
  // REMINDERS has to contain one of the four words.
  return all.map((reminder, index) => ({
    ...reminder,
    id: `${user.id}${String(index + 1).padStart(3, '0')}`,
    userId: user.id,
    msgStatus: index < UNREAD ? 'NEW' : 'READ',
    msgTypeName: /设备离线|设备续费|提醒|通知/.exec(reminder.title)![0],
    createDt: db.day(-1 - Math.floor(index / 3), 17 - (index % 3) * 3, random.whole(0, 59)),
  }))
}
// The sites are joined once and shared by all readers. The messages reflect the data as it stands
// when this runs, so whatever they draw on has to be filled by then.
atBeginning((db) => {
  const sites = shownSites(db)
  messages(db).push(...staff(db).flatMap((user) => remind(readerOf(db, user, sites))))
})

/**
 * Pages the untold sites of the person asking; being worked out on each call, the list shrinks as
 * broadcasts and inspections come in.
 */
export function reminderArea(rest: Service) {
  rest.post<{ batchId: string; pageNo: number; pageSize: number }>(
    '/msgConfig/unqualifiedProjects',
    ({ input, db, user }) => pageOf(untold(readerOf(db, user), input.batchId), input),
  )
}
