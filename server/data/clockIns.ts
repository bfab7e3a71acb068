/*
 * Makes up the attendance at the sites that are being built, from yesterday backwards. A stored
 * day holds ids and times, with photos added to what newDay begins; the names of person and site
 * are only joined on by shownDay, so a later change of name shows on old days too.
 */
import type { ClockInRecord } from '../../src/api/clockIn.ts'
import { collection, type Database } from '../database.ts'
import { findIn } from '../records.ts'
import { customerOf, projects, siteOf } from './customers.ts'
import { BUILDING, type Project } from './projects.ts'
import { staff, type Staff } from './staff.ts'
import { teamMembers } from './team.ts'

const DAYS_BACK = 60
/** After so many days the company's manager comes to a site again, on each day to another one. */
const VISIT_DAYS = 30
/**
 * Compared with the userType a person has in the team of a site, not with the position in the
 * staff list.
 */
const ON_SITE = ['PROJECT_MANAGER', 'ENGINEERING_MANAGER', 'WORKER']

/** A person's day at a site, as it begins. */
export const newDay = (
  db: Database,
  id: string,
  { id: userId }: Staff,
  { id: projectId, customerId }: Project,
  onWorkDate: number,
): ClockInRecord => ({
  id,
  userId,
  projectId,
  createTime: onWorkDate,
  onWorkDate,
  address: customerOf(db, customerId).address,
})

/** With the person and the site as they are called now. */
export function shownDay(db: Database, day: ClockInRecord): ClockInRecord {
  const { name, avatar, position } = findIn(staff(db), day.userId)
  const projectName = siteOf(db, day.projectId).name
  // A copy, so that the names do not get into the stored record.
  return { ...day, userName: name, creator: name, userAvatar: avatar, postName: position.name, projectName }
}

/** Who was on which site on which day, the latest first. */
export const clockIns = collection('clockIns', (db, random): ClockInRecord[] => {
  const photo = ({ currentNodeType }: Project) => ({
    name: '打卡照片.png',
    suffix: '.png',
    path: `VELK/images/sites/${currentNodeType}.png`,
  })
  const managers = staff(db).filter(({ position }) => position.type === 'SystemAdministrator')
  // The index of a site in this list shifts the managers' visits below, so the filter comes first.
  const sites = projects(db).filter(({ constructionStatus }) => constructionStatus === BUILDING)
  const days = sites.flatMap((project, position) => {
    const members = teamMembers(db).filter(
      ({ projectId, userType }) => projectId === project.id && ON_SITE.includes(userType),
    )
    const team = members.map(({ userId }) => staff(db).find(({ id }) => id === userId)!)
    // A site that has run for 10 days gets days 1 to 10 ago, one that has run for 200 only 60;
    // today stays empty. Team members each turn up on about a quarter of the days. The managers
    // come when the sum is a multiple of 30: to the first site 30 and 60 days ago, to the second
    // 29 and 59.
    return Array.from({ length: Math.min(project.currentDuration, DAYS_BACK) }, (_, index) => index + 1).flatMap(
      (ago) =>
        [...team.filter(() => random.chance(0.25)), ...((ago + position) % VISIT_DAYS ? [] : managers)].map((user) => {
          // Site, days ago and person make up the id: site 5, three days ago, user 12 gives 5c312.
          const day = newDay(db, `${project.id}c${ago}${user.id}`, user, project, db.day(-ago, 8, random.whole(0, 45)))
          return {
            ...day,
            clockInPicture: photo(project),
            ...(random.chance(0.8) && {
              offWorkDate: db.day(-ago, 17, random.whole(0, 55)),
              clockOffPicture: photo(project),
            }),
          }
        }),
    )
  })
  // The days were gathered site by site, so only sorting them together puts the latest first
  // across sites.
  return days.sort((one, other) => other.createTime - one.createTime)
})
