import type { TimeMachinePicture } from '../../src/api/camera.ts'
import { collection, type Database } from '../database.ts'
import { photos } from '../documents/seed.ts'
import { projects } from './customers.ts'
import { siteTasks, type PlanNode } from './plan.ts'

const DAY_MS = 86_400_000
/** Cameras begin to collect pictures once they have hung for a while, */
const COLLECTS_AFTER_DAYS = 50
/** and the pictures stay for a while after the site is done. */
const KEPT_FOR_DAYS = 60
const FILMED_FOR_VIDEO_DAYS = 85

interface SitePicture extends TimeMachinePicture {
  id: string
  nodeType: string
  createTime: number
}

/** The room as a camera sees it on three days, on the second of them from near by. */
function daysOf(node: PlanNode) {
  const [room, detail] = photos(node, 2)
  return [room!, detail!, room!]
}

/** What the cameras of all sites have seen of each node of their plans. */
export const timeMachine = collection('timeMachine', (db) =>
  projects(db)
    .filter(
      ({ deviceBindStatus, currentDuration, finishDt }) =>
        deviceBindStatus !== 'NO_BING' &&
        currentDuration > COLLECTS_AFTER_DAYS &&
        (!finishDt || finishDt > Date.now() - KEPT_FOR_DAYS * DAY_MS),
    )
    .flatMap(({ id: projectId }) => siteTasks(db, projectId))
    .filter(({ status, planStartDt }) => status && planStartDt! <= db.day(-3))
    .flatMap((node) =>
      daysOf(node).map(({ path }, index): SitePicture => ({
        id: `${node.id}7${index}`,
        projectId: node.projectId,
        url: path,
        nodeType: node.nodeType!,
        createTime: node.planStartDt! + (index * DAY_MS + 15 * 3_600_000),
      })),
    ),
)

/** The pictures of one site, the latest first. */
export const timeMachinePictures = (db: Database, siteId: string) =>
  timeMachine(db)
    .filter(({ projectId }) => projectId === siteId)
    .reverse()

/** Films made of these pictures. */
export function timeMachineVideos(db: Database, siteId: string) {
  const isFilmed = projects(db).some(
    ({ id, currentDuration }) => id === siteId && currentDuration > FILMED_FOR_VIDEO_DAYS,
  )
  if (!isFilmed || !timeMachinePictures(db, siteId).length) return []
  return ['plumbing', 'painting'].map((node) => ({
    videoUrl: `VELK/videos/${node}.mp4`,
    coverPath: `VELK/images/sites/node_${node}.png`,
  }))
}
