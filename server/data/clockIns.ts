import type { ClockInRecord } from '../../src/api/clockIn.ts'
import { collection, type Database } from '../database.ts'
import { customerOf, projects } from './customers.ts'
import { BUILDING, type Project } from './projects.ts'
import { staff, type Staff } from './staff.ts'
import { teamMembers } from './team.ts'

const DAYS_BACK = 60
/** After so many days the company's manager comes to a site again, on each day to another one. */
const VISIT_DAYS = 30
const ON_SITE = ['PROJECT_MANAGER', 'ENGINEERING_MANAGER', 'WORKER']

/** A person's day at a site, as it begins. */
export function newDay(db: Database, id: string, user: Staff, project: Project, onWorkDate: number): ClockInRecord {
  return {
    id,
    userId: user.id,
    userName: user.name,
    creator: user.name,
    userAvatar: user.avatar,
    postName: user.position.name,
    projectId: project.id,
    projectName: project.name,
    createTime: onWorkDate,
    onWorkDate,
    address: customerOf(db, project.customerId).address,
  }
}

/** Who was on which site on which day, the latest first. */
export const clockIns = collection('clockIns', (db, random): ClockInRecord[] => {
  const photo = ({ currentNodeType }: Project) => ({
    name: '打卡照片.png',
    suffix: '.png',
    path: `VELK/images/sites/${currentNodeType}.png`,
  })
  const managers = staff(db).filter(({ position }) => position.type === 'SystemAdministrator')
  const sites = projects(db).filter(({ constructionStatus }) => constructionStatus === BUILDING)
  const days = sites.flatMap((project, position) => {
    const members = teamMembers(db).filter(
      ({ projectId, userType }) => projectId === project.id && ON_SITE.includes(userType),
    )
    const team = members.map(({ userId }) => staff(db).find(({ id }) => id === userId)!)
    return Array.from({ length: Math.min(project.currentDuration, DAYS_BACK) }, (_, index) => index + 1).flatMap(
      (ago) =>
        [...team.filter(() => random.chance(0.25)), ...((ago + position) % VISIT_DAYS ? [] : managers)].map((user) => {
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
  return days.sort((one, other) => other.createTime - one.createTime)
})
