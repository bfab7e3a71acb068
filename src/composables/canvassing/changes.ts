import { announcer } from '../page/appEvents'

/** Lets all pages count anew that show what was changed: a door counts in its building, and that in its estate. */
export const announceChange = announcer({
  estate: ['init-house-list'],
  building: ['fresh-building-list', 'init-house-list'],
  /** One more, or one less. */
  doors: ['update-floor-list', 'fresh-building-list', 'init-house-list'],
  /** What is known of one, or who lives there. */
  door: ['update-floor-list', 'update-door-record', 'fresh-building-list', 'init-house-list'],
})
