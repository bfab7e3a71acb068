import type { MemberGroup } from '../../src/api/project.ts'
import { collection, type Database } from '../database.ts'
import { remove } from '../records.ts'
import { Refusal } from '../service.ts'
import { customers, firstGuideOf, type Customer } from './customers.ts'
import { colleague, staff, type Staff } from './staff.ts'

const GUIDE = 'SALES_PERSON'
const DAY_MS = 86_400_000
/** How many days after a customer was filed people join: who draws, who is to build, and all who then do. */
const [DRAWN, AGREED, LAUNCHED] = [2, 34, 60]

interface Place {
  customerId: string
  projectId: string
}

const teamMember = (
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
  // As the person is called and reached by now.
  get userName() {
    return user.name
  },
  get userPhone() {
    return user.phone
  },
  avatar: user.avatar,
  postId: user.position.id,
  postName: user.position.name,
  createTime,
  alipayNo: user.phone,
  bankCardNumber: `622848${user.phone}42`,
  openingBank: '中国农业银行杭州滨江支行',
})

type TeamMember = ReturnType<typeof teamMember>
type Role = Pick<TeamMember, 'customerId' | 'userType'>

/** So many days after that moment, yesterday at the latest. */
export const laterOn = (db: Database, at: number, days: number) =>
  Math.max(at, Math.min(at + days * DAY_MS, db.day(-1, 17)))

/** Who serves which customer and builds on which site; the first of those who sell is the customer's guide. */
export const teamMembers = collection('team', (db, random) => [
  ...customers(db).flatMap(({ id, projectId, serviceNode, createTime }) => {
    const roles: [string, Staff, number][] = [[GUIDE, firstGuideOf(db, { id }), 0]]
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
  teamMembers(db).filter((member) => member.customerId === customerId && member.userType === userType)

/** To whom a customer belongs. */
export function guideOf(db: Database, { id: customerId }: Pick<Customer, 'id'>) {
  const [guide] = membersOf(db, { customerId }, GUIDE)
  return { salesmanId: guide?.userId, salesman: guide?.userName }
}

/** Nobody has the same role twice. */
export function checkNewcomer(db: Database, { customerId, userType }: Role, { id }: Staff) {
  if (membersOf(db, { customerId }, userType).some(({ userId }) => userId === id))
    throw new Refusal('该成员已在服务团队中')
}

/** Gives somebody a role, unless they have it. */
export function joinTeam(db: Database, place: Place, userType: string, userId: string) {
  const user = staff(db).find(({ id }) => id === userId)
  if (!user || membersOf(db, place, userType).some((member) => member.userId === userId)) return
  teamMembers(db).push(teamMember(db.newId(), user, userType, place))
}

/** Puts somebody else in a member's place. Whoever still sees the one before changes nothing about the successor. */
export function replaceMember(db: Database, member: TeamMember, user: Staff) {
  checkNewcomer(db, member, user)
  const team = teamMembers(db)
  team[team.indexOf(member)] = teamMember(db.newId(), user, member.userType, member)
}

/** Lets a customer belong to somebody else, who may have served them beside the guide until now. */
export function assignGuide(db: Database, { id: customerId, projectId }: Customer, user: Staff) {
  const guides = membersOf(db, { customerId }, GUIDE)
  const [guide] = guides
  if (guide?.userId === user.id) return
  remove(teamMembers(db), (member) => guides.includes(member) && member.userId === user.id)
  if (guide) replaceMember(db, guide, user)
  else joinTeam(db, { customerId, projectId }, GUIDE, user.id)
}

/** Gives roles to those people alone; who had them leaves the team. */
export function assignTeam(db: Database, place: Place, groups: MemberGroup[]) {
  for (const member of teamMembers(db)) if (member.customerId === place.customerId) member.projectId = place.projectId
  for (const { userType, userList } of groups) {
    const chosen = userList.map(({ userId }) => userId)
    const left = membersOf(db, place, userType).filter(({ userId }) => !chosen.includes(userId))
    remove(teamMembers(db), (member) => left.includes(member))
    for (const userId of chosen) joinTeam(db, place, userType, userId)
  }
}
