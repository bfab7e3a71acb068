/*
 * Changes the name of a site, the department it belongs to and the team that serves its customer.
 * The routes look up and check what a request names before they write, so a refusal leaves the
 * data as it was.
 */
import { customerOf, siteOf } from '../data/customers.ts'
import { departments } from '../data/departments.ts'
import { staff } from '../data/staff.ts'
import { checkNewcomer, joinTeam, replaceMember, teamMembers } from '../data/team.ts'
import type { Database } from '../database.ts'
import { findIn, remove } from '../records.ts'
import { Refusal, type Service } from '../service.ts'

const MOST_LETTERS = 200

const memberOf = (db: Database, id: string) => findIn(teamMembers(db), id, '该成员已不在服务团队中')
const colleagueOf = (db: Database, id: string) => findIn(staff(db), id, '人员不存在')

interface MemberForm {
  userType: string
  customerId: string
  projectId: string
  userList: { userId: string }[]
}

/** What the page of one site shows and changes besides its plan and its records. */
export function siteArea(rest: Service) {
  rest.post<{ id: string; name: string }>('/projectInfo/updateProjectName', ({ input: { id, name }, db }) => {
    // Names of 1 to 200 characters pass; an empty or missing one is refused.
    if (!name || name.length > MOST_LETTERS) throw new Refusal('项目名称不正确')
    siteOf(db, id).name = name
  })

  rest.post<{ idList: string[]; deptId: string }>('/projectInfo/dept/modify', ({ input: { idList, deptId }, db }) => {
    if (!departments(db).some(({ id }) => id === deptId)) throw new Refusal('门店不存在')
    // The map runs to its end before the loop writes, so a refused id stops the request with no
    // site moved. Both fields hold the same department and must change together.
    for (const site of idList.map((id) => siteOf(db, id))) Object.assign(site, { deptId, departmentId: deptId })
  })

  rest.post<MemberForm>('/projectMember/add', ({ input, db }) => {
    const { userType, userList } = input
    // The projectId comes from the customer's record; the one in the form is not used.
    const { id: customerId, projectId } = customerOf(db, input.customerId)
    const people = userList.map(({ userId }) => colleagueOf(db, userId))
    // Everyone is checked before the first one joins. In a single loop, a refusal of the third
    // person would leave the first two in the team.
    for (const user of people) checkNewcomer(db, { customerId, userType }, user)
    for (const { id } of people) joinTeam(db, { customerId, projectId }, userType, id)
  })
  rest.post<{ id: string; userId: string }>('/projectMember/update', ({ input, db }) => {
    if (!input.userId) throw new Refusal('请选择新的成员')
    replaceMember(db, memberOf(db, input.id), colleagueOf(db, input.userId))
  })
  rest.post<{ id: string }>('/projectMember/delete', ({ input, db }) => {
    const left = memberOf(db, input.id)
    // Compares the object itself, so exactly the member found above goes.
    remove(teamMembers(db), (member) => member === left)
  })
}
