/*
 * Works out which kinds of information a site can show, from its device binding, its broadcasts
 * and the undeleted drawings of its customer.
 */
import type { Database } from '../database.ts'
import { broadcasts } from '../documents/broadcasts.ts'
import { drawings } from './drawings.ts'
import type { Project } from './projects.ts'

export const drawingsOf = (db: Database, { customerId }: Project) =>
  drawings(db).filter((drawing) => drawing.customerId === customerId && !drawing.deleted)

/** What there is to be seen of a site, by the values of ProjectInformationTypeEnum. */
export function informationOf(db: Database, site: Project) {
  const filed = drawingsOf(db, site)
  const isKnown = [
    site.deviceBindStatus === 'BING',
    filed.some(({ fullImageUrl }) => fullImageUrl),
    filed.some(({ type }) => type === 'xiaoguotu'),
    broadcasts(db).some(({ projectId }) => projectId === site.id),
    filed.some(({ type }) => type === 'zhuangxiushipai'),
  ]
  // The position plus one is the value, so true, false, true, false, false gives [1, 3]. New
  // checks belong at the end.
  return isKnown.flatMap((known, index) => (known ? index + 1 : []))
}
