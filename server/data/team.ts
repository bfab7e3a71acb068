import type { MemberGroup } from '../../src/api/project.ts'
import { collection, type Database } from '../database.ts'
import { customers } from './customers.ts'
import { colleague, staff, type Staff } from './staff.ts'

const DAY_MS = 86_400_000
/** How many days after a customer was filed people join: who draws, who is to build, and all who then do. */
const [DRAWN, AGREED, LAUNCHED] = [2, 34, 60]

interface Place {
  customerId: string
  projectId: string
}

export const teamMember = (
  id: string,
  user: Staff,
  userType: string,
  { customerId, projectId }: Place,
  createTime = Date.now(),
) => ({
  id,
  customerId,
  projectId,
  userType,
  userId: user.id,
  userName: user.name,
  userPhone: user.phone,
  avatar: user.avatar,
  postId: user.position.id,
  postName: user.position.name,
  createTime,
  deleted: false,
  alipayNo: user.phone,
  bankCardNumber: `622848${user.phone}42`,
  openingBank: '中国农业银行杭州滨江支行',
})

/** So many days after that moment, yesterday at the latest. */
export const laterOn = (db: Database, at: number, days: number) =>
  Math.max(at, Math.min(at + days * DAY_MS, db.day(-1, 17)))

/** Who serves which customer and builds on which site. */
export const teamMembers = collection('team', (db, random) => [
  ...customers(db).flatMap(({ id, projectId, salesmanId, serviceNode, createTime }) => {
    const roles: [string, Staff, number][] = [['SALES_PERSON', staff(db).find((user) => user.id === salesmanId)!, 0]]
    if (serviceNode !== 'n_weipaichi') roles.push(['DESIGNER', colleague(db, random, 'Designer'), DRAWN])
    if (projectId) {
      roles.push(['PROJECT_MANAGER', colleague(db, random, 'ProjectManager'), LAUNCHED])
      roles.push(['ENGINEERING_MANAGER', colleague(db, random, 'EngineeringHousekeeper'), LAUNCHED])
      const workers = staff(db).filter((user) => user.position.type === 'Worker')
      for (const worker of random.some(workers, 3)) roles.push(['WORKER', worker, LAUNCHED])
    }
    return roles.map(([role, user, days], index) =>
      teamMember(`${id}${index}`, user, role, { customerId: id, projectId }, laterOn(db, createTime, days)),
    )
  }),
  // The next to build for are spoken of already.
  ...customers(db)
    .filter(({ serviceNode }) => serviceNode === 'n_project_start')
    .map(({ id, createTime }) => {
      const place = { customerId: id, projectId: '' }
      return teamMember(
        `${id}8`,
        colleague(db, random, 'ProjectManager'),
        'PROJECT_MANAGER',
        place,
        laterOn(db, createTime, AGREED),
      )
    }),
])

export function siteTeam(db: Database, siteId: string) {
  const ids = new Set(teamMembers(db).flatMap(({ projectId, userId }) => (projectId === siteId ? userId : [])))
  return staff(db).filter(({ id }) => ids.has(id))
}

const membersOf = (db: Database, { customerId }: Pick<Place, 'customerId'>, userType: string) =>
  teamMembers(db).filter(
    (member) => member.customerId === customerId && member.userType === userType && !member.deleted,
  )

/** Gives somebody a role, unless they have it. */
export function joinTeam(db: Database, place: Place, userType: string, userId: string) {
  const user = staff(db).find(({ id }) => id === userId)
  if (!user || membersOf(db, place, userType).some((member) => member.userId === userId)) return
  teamMembers(db).push(teamMember(db.newId(), user, userType, place))
}

/** Gives roles to those people alone; who had them leaves the team. */
export function assignTeam(db: Database, place: Place, groups: MemberGroup[]) {
  for (const member of teamMembers(db)) if (member.customerId === place.customerId) member.projectId = place.projectId
  for (const { userType, userList } of groups) {
    const chosen = userList.map(({ userId }) => userId)
    for (const member of membersOf(db, place, userType)) member.deleted = !chosen.includes(member.userId)
    for (const userId of chosen) joinTeam(db, place, userType, userId)
  }
}
