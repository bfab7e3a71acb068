/*
 * Remembers where each camera looks and computes a moving one from the time elapsed, without a
 * timer. `beginTurn` stores a start and a direction; `turnStep` and `endTurn` store a point
 * without a turn, which stops the motion.
 */
import { collection, type Database } from '../database.ts'

interface Point {
  x: number
  y: number
}
interface Aim extends Point {
  /** Where it turns to at present, and since when. */
  turn?: Point & { since: number }
}

const STEP = 0.3
const STEPS_A_SECOND = 2
const LIMIT = 1

const aims = collection('cameraAims', () => new Map<string, Aim>())

const within = (value: number) => Math.max(-LIMIT, Math.min(LIMIT, value))
const moved = ({ x, y }: Point, by: Point, steps: number) => ({
  x: within(x + by.x * steps * STEP),
  y: within(y + by.y * steps * STEP),
})

/** Where a camera looks: from -1 to 1 to the side and down, 0 is the middle. */
export function aimOf(db: Database, deviceId: string): Point {
  const aim = aims(db).get(deviceId) ?? { x: 0, y: 0 }
  if (!aim.turn) return { x: aim.x, y: aim.y }
  // Two seconds at full deflection make 4 steps of 0.3, or 1.2, which is cut to 1.
  return moved(aim, aim.turn, ((Date.now() - aim.turn.since) / 1000) * STEPS_A_SECOND)
}

export const turnStep = (db: Database, deviceId: string, by: Point) =>
  aims(db).set(deviceId, moved(aimOf(db, deviceId), by, 1))

/**
 * Starts from the present aim, so changing direction midway doesn't make the camera jump back.
 */
export const beginTurn = (db: Database, deviceId: string, by: Point) =>
  aims(db).set(deviceId, { ...aimOf(db, deviceId), turn: { ...by, since: Date.now() } })

export const endTurn = (db: Database, deviceId: string) => aims(db).set(deviceId, aimOf(db, deviceId))
