import { emitAppEvent, type AppEvents } from '../page/appEvents'

const HEARD_OF = {
  /** What is known of a door, or who lives behind it. */
  door: ['update-floor-list', 'update-door-record', 'fresh-building-list', 'init-house-list'],
  /** There is a door more, or one less. */
  doors: ['update-floor-list', 'fresh-building-list', 'init-house-list'],
  building: ['fresh-building-list', 'init-house-list'],
  estate: ['init-house-list'],
} satisfies Record<string, (keyof AppEvents)[]>

/** Lets every page that shows it, or counts it, load anew. */
export const canvassingChanged = (what: keyof typeof HEARD_OF) => HEARD_OF[what].forEach((event) => emitAppEvent(event))
