/*
 * Makes up outage reports for cameras that are off and derives from them how a camera's outage
 * stands. Reports are built per offline camera and tied to it by `relationId`, which
 * `reportStatusOf` uses to gather them again and weigh their periods against the present moment.
 */
import type { OfflineReport } from '../../src/api/offlineReport.ts'
import { collection, type Database } from '../database.ts'
import { BUSY_SITE } from '../demo.ts'
import { cameras, type SiteCamera } from './cameras.ts'
import { teamMembers } from './team.ts'

const HOUR_MS = 3_600_000
const MORE_THAN_A_PAGE = 12
const REASONS = ['物业停电检修', '拆改施工，临时取下摄像头', '宽带移机', '吊顶施工，避免粉尘损坏镜头']

/** What was reported about cameras that are off, the latest first. */
export const offlineReports = collection('offlineReports', (db, random) =>
  cameras(db)
    .filter(({ onlineStatus }) => onlineStatus === 'offline')
    .flatMap(({ relationId = '', projectId }, position) => {
      const isBusy = projectId === BUSY_SITE
      const manager = teamMembers(db).find((member) => member.projectId === projectId)
      // A busy site gets twelve reports for each camera; elsewhere the position among the offline
      // cameras gives 0, 1 or 2, so some have none.
      return Array.from({ length: isBusy ? MORE_THAN_A_PAGE : position % 3 }, (_, index): OfflineReport => {
        const offlineStartTime = db.day(-1 - 6 * index, 17, 30)
        return {
          id: `${relationId}7${index || ''}`,
          relationId,
          offlineStartTime,
          offlineEndTime: offlineStartTime + (isBusy && !index ? 72 : 4) * HOUR_MS,
          remark: random.pick(REASONS),
          creator: manager?.userName,
          createTime: offlineStartTime - random.whole(1, 8) * HOUR_MS,
        }
      })
    }),
)

/** How the server calls it that a camera is off: reported, or for longer than was reported. */
export function reportStatusOf(db: Database, { relationId, onlineStatus }: SiteCamera) {
  const reports = offlineReports(db).filter((report) => report.relationId === relationId)
  if (onlineStatus === 'online' || !reports.length) return ''
  const now = Date.now()
  // The end is exclusive: one report that covers this moment is enough, and at `offlineEndTime`
  // itself it no longer does.
  const isCovered = reports.some(
    ({ offlineStartTime, offlineEndTime }) => offlineStartTime <= now && now < offlineEndTime,
  )
  return isCovered ? '已报备' : '报备超时'
}
