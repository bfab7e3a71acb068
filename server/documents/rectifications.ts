/*
 * Keeps notices of faults found on sites, from the first description to the approved repair. The
 * same form and the same toRecord serve both ends: a notice without any repair is a draft that
 * waits, and once a repair is entered it goes to its approvers. The state shown is not stored but
 * derived by stateOf from the repairs and the approval together, and openRectifications counts by
 * that same state. Seeded notices follow these rules, so the number of open ones fits each site.
 */
import type { RectificationItem, RectificationNotice } from '../../src/api/siteRecord.ts'
import { signatureOf } from '../areas/signatures.ts'
import { check } from '../checks.ts'
import { taskOfRecord } from '../data/plan.ts'
import { teamMembers } from '../data/team.ts'
import { collection, type Database } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { isAgreed } from '../processes.ts'
import type { Service } from '../service.ts'
import { occasions, photos, signedAt, write } from './seed.ts'

const DAY_MS = 86_400_000
const AWAITS_REPAIR = 0
const REPAIRED = 1
/**
 * A cancelled approval puts the notice back among those that wait for repair. A passed one is not
 * listed and falls back to REPAIRED.
 */
const STATES: Record<string, number> = { auditing: 2, nopass: 3, cancel: AWAITS_REPAIR }

interface NoticeForm extends Pick<RectificationNotice, 'rectificationDate' | 'receiverList' | 'customerCanLook'> {
  taskIdList: string[]
  rectificationItemList: RectificationItem[]
}
type StoredNotice = NoticeForm & StoredDocument & Pick<RectificationNotice, 'signaturePicture'>

const FAULTS = [
  ['卫生间墙砖空鼓三处，需要重贴。', '已拆除重贴，复检无空鼓。'],
  ['厨房插座底盒高低不平。', '已重新调平并固定。'],
  ['客厅地面成品保护膜破损。', '已更换保护膜。'],
] as const

const isDescribed = ({ beforeContent, beforeAttachmentList }: RectificationItem) =>
  beforeContent?.trim() || beforeAttachmentList?.length

/**
 * One repaired item is enough, be it by text or by photo, for the whole notice to count as
 * repaired.
 */
const isRepaired = ({ rectificationItemList }: Pick<NoticeForm, 'rectificationItemList'>) =>
  rectificationItemList.some(({ afterContent, afterAttachmentList }) => afterContent || afterAttachmentList?.length)

/**
 * Without a repair the approval's status does not matter. The fallback has to be ?? and not ||,
 * because AWAITS_REPAIR is 0 and a cancelled notice would otherwise show as repaired.
 */
const stateOf = (notice: StoredNotice) =>
  isRepaired(notice) ? (STATES[notice.auditStatus ?? ''] ?? REPAIRED) : AWAITS_REPAIR

export const notices = collection('rectifications', (db, random): StoredNotice[] => {
  const receiversOf = (projectId: string) =>
    teamMembers(db)
      .filter((member) => member.projectId === projectId && ['PROJECT_MANAGER', 'WORKER'].includes(member.userType))
      .slice(0, 2)
      .map(({ userId, userName }) => ({ receiverId: userId, receiverName: userName }))
  // A site with open faults gets one notice more than it has open: 2 open make 3 notices. A site
  // with none gets a single notice in four cases out of ten.
  return write(db, random, {
    auditType: 'RECTIFICATION',
    occasions: occasions(
      db,
      random,
      '67',
      ({ openRectifications: open }) => open + (open || random.chance(0.4) ? 1 : 0),
    ),
    fields({ site, task, at, later }) {
      // With 2 open faults, the notices whose later is 1 or 2 are open and the one with 0 is
      // repaired. Open ones get no fields of a repair below, which is what makes stateOf see them
      // as waiting.
      const isOpen = later > 0 && later <= site.openRectifications
      const repair = { rectificatior: '王水根', postName: '工人', rectificationTime: Math.min(at + DAY_MS, Date.now()) }
      return {
        taskIdList: [task.id],
        signaturePicture: !isOpen && random.chance(0.6) ? signedAt(at + 2 * DAY_MS) : undefined,
        rectificationDate: at + 3 * DAY_MS,
        receiverList: receiversOf(site.id),
        customerCanLook: random.chance(0.8),
        rectificationItemList: random.some(FAULTS, random.whole(1, 2)).map(([beforeContent, afterContent]) => ({
          beforeContent,
          beforeAttachmentList: photos(task),
          ...(!isOpen && { afterContent, afterAttachmentList: photos(task, 2).slice(1), ...repair }),
        })),
        ...(isOpen && { auditStatus: '' }),
      }
    },
  })
})

/** How many faults of a site still wait for their repair. */
export const openRectifications = (db: Database, siteId: string) =>
  notices(db).filter((notice) => notice.projectId === siteId && stateOf(notice) === AWAITS_REPAIR).length

export function rectificationArea(rest: Service) {
  serveDocuments(rest, {
    auditType: 'RECTIFICATION',
    records: notices,
    paths: {
      page: '/rectification/selectInfoPage',
      detail: '/rectification/detail',
      save: ['/rectification/save', '/rectification/update', '/rectification/dealWith'],
      remove: '/rectification/delete',
    },
    toRecord(form: NoticeForm, { user, known }) {
      check([
        // The plan may have been made anew since the fault was found.
        [form.taskIdList?.length || known, '请选择整改节点'],
        [form.rectificationDate, '请选择整改时间'],
        [form.receiverList?.length, '请选择整改人'],
        [form.rectificationItemList.some(isDescribed), '请输入整改内容'],
      ])
      // Made once for the form, so that items repaired together share one person and one time.
      const repair = { rectificatior: user.name, postName: user.position.name, rectificationTime: Date.now() }
      // The item is spread after the repair, so whoever is already noted on it stays: when a
      // second fault is repaired later, the first keeps its own person and time.
      return {
        taskIdList: form.taskIdList,
        rectificationDate: form.rectificationDate,
        receiverList: form.receiverList,
        customerCanLook: form.customerCanLook,
        rectificationItemList: form.rectificationItemList.map((item) =>
          isRepaired({ rectificationItemList: [item] }) ? { ...repair, ...item } : item,
        ),
      }
    },
    show(notice, db) {
      const isPassed = isAgreed(notice)
      // The signature shows only after the repair has passed; one given through the service goes
      // before the one stored with the notice.
      return {
        ...notice,
        status: stateOf(notice),
        startSignature: isPassed,
        signaturePicture: isPassed ? (signatureOf(db, notice.id) ?? notice.signaturePicture) : undefined,
        taskInfoList: notice.taskIdList.flatMap((id) => {
          // Tasks that can no longer be found are dropped from the list, so a notice can still be
          // shown after the plan was made anew.
          const task = taskOfRecord(db, id)
          return task ? { id, name: task.name } : []
        }),
      }
    },
    // Approvers look at repairs.
    isDraft: (notice) => !isRepaired(notice),
  })
}
