import { emitAppEvent } from '../page/appEvents'

const HEARD_BY = {
  estate: ['init-house-list'],
  building: ['fresh-building-list', 'init-house-list'],
  /** One more, or one less. */
  doors: ['update-floor-list', 'fresh-building-list', 'init-house-list'],
  /** What is known of one, or who lives there. */
  door: ['update-floor-list', 'update-door-record', 'fresh-building-list', 'init-house-list'],
} as const

/** Lets all pages count anew that show what was changed: a door counts in its building, and that in its estate. */
export function announceChange(changed: keyof typeof HEARD_BY) {
  for (const event of HEARD_BY[changed]) emitAppEvent(event)
}
