import type { TimeMachinePicture } from '../../src/api/camera.ts'
import type { Database } from '../database.ts'
import { photos } from '../documents/seed.ts'
import { projects } from './customers.ts'
import { siteTasks } from './plan.ts'

const DAY_MS = 86_400_000
/** Cameras begin to collect pictures once they have hung for a while, */
const COLLECTS_AFTER_DAYS = 50
/** and the pictures stay for a while after the site is done. */
const KEPT_FOR_DAYS = 60
const FILMED_FOR_VIDEO_DAYS = 85

const collects = (db: Database, projectId: string) =>
  projects(db).find(
    ({ id, deviceBindStatus, currentDuration, finishDt }) =>
      id === projectId &&
      deviceBindStatus !== 'NO_BING' &&
      currentDuration > COLLECTS_AFTER_DAYS &&
      (!finishDt || finishDt > Date.now() - KEPT_FOR_DAYS * DAY_MS),
  )

/** What the cameras of a site have seen of each node of its plan, the latest first. */
export const timeMachinePictures = (db: Database, projectId: string): (TimeMachinePicture & { nodeType: string })[] =>
  collects(db, projectId)
    ? siteTasks(db, projectId)
        .filter(({ status }) => status)
        .flatMap((node) => photos(node, 3).map(({ path: url }) => ({ projectId, url, nodeType: node.nodeType! })))
        .reverse()
    : []

/** Films made of these pictures. */
export const timeMachineVideos = (db: Database, projectId: string) =>
  (collects(db, projectId)?.currentDuration ?? 0) > FILMED_FOR_VIDEO_DAYS
    ? [{ videoUrl: 'VELK/videos/site-tour.mp4', coverPath: 'VELK/images/sites/node_masonry.png' }]
    : []
