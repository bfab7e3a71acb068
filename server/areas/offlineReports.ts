/*
 * Keeps the reports that announce when a camera will be offline, listed by the camera's
 * relationId. Creating and updating share one check of the input, which runs before anything is
 * stored.
 */
import type { OfflineReport, OfflineReportFields } from '../../src/api/offlineReport.ts'
import { cameras } from '../data/cameras.ts'
import { offlineReports } from '../data/offlineReports.ts'
import type { Database } from '../database.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

const reportOf = (db: Database, id: string) => findIn(offlineReports(db), id, '该报备记录不存在或已删除')

function checked({ offlineStartTime, offlineEndTime, remark }: OfflineReportFields) {
  // Negating the comparison also refuses missing or NaN times, which a plain "end <= start" would
  // let through.
  if (!(offlineEndTime > offlineStartTime)) throw new Refusal('离线结束时间不能早于或等于开始时间')
  if (!remark?.trim()) throw new Refusal('请输入备注')
  // Just these three fields are handed on, so a request can't overwrite the id, the relationId or
  // the creation time of a report.
  return { offlineStartTime, offlineEndTime, remark }
}

type PageQuery = Pick<OfflineReport, 'relationId'> & { pageNo: number; pageSize: number }

/** Tells in advance when cameras will be off. */
export function offlineReportArea(rest: Service) {
  rest.post<PageQuery>('/device/offlineReport/page', ({ input, db }) =>
    pageOf(
      offlineReports(db).filter(({ relationId }) => relationId === input.relationId),
      input,
    ),
  )

  rest.post<OfflineReport>('/device/offlineReport/create', ({ input, db, user }) => {
    const { relationId } = input
    // The camera must still be bound when the report is made; updating and deleting don't ask for
    // this.
    if (!cameras(db).some((camera) => camera.relationId === relationId)) throw new Refusal('该摄像头已解绑')
    const report = { ...checked(input), id: db.newId(), relationId, creator: user.name, createTime: Date.now() }
    // New reports go to the front, so the unsorted page shows the latest first.
    offlineReports(db).unshift(report)
  })

  rest.post<OfflineReport>('/device/offlineReport/update', ({ input, db, user }) => {
    Object.assign(reportOf(db, input.id), checked(input), { creator: user.name, updateTime: Date.now() })
  })

  rest.post<{ id: string }>('/device/offlineReport/delete', ({ input, db }) => {
    const reports = offlineReports(db)
    reports.splice(reports.indexOf(reportOf(db, input.id)), 1)
  })
}
