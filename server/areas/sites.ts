import { projects, siteOf } from '../data/customers.ts'
import { departments } from '../data/departments.ts'
import { staff } from '../data/staff.ts'
import { teamMember, teamMembers } from '../data/team.ts'
import type { Database } from '../database.ts'
import { findIn } from '../records.ts'
import { Refusal, type Service } from '../service.ts'

const MOST_LETTERS = 200

function memberOf(db: Database, id: string) {
  const member = teamMembers(db).find((entry) => entry.id === id)
  if (!member || member.deleted) throw new Refusal('该成员已不在服务团队中')
  return member
}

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
    if (!name || name.length > MOST_LETTERS) throw new Refusal('项目名称不正确')
    siteOf(db, id).name = name
  })

  rest.post<{ idList: string[]; deptId: string }>('/projectInfo/dept/modify', ({ input: { idList, deptId }, db }) => {
    if (!departments(db).some(({ id }) => id === deptId)) throw new Refusal('门店不存在')
    for (const site of idList.map((id) => siteOf(db, id))) Object.assign(site, { deptId, departmentId: deptId })
  })

  rest.post<MemberForm>('/projectMember/add', ({ input, db }) => {
    const { userType, userList, customerId } = input
    const team = teamMembers(db)
    const projectId = projects(db).find((project) => project.customerId === customerId)?.id ?? ''
    for (const { userId } of userList) {
      const isThere = team.some(
        (member) =>
          member.userId === userId &&
          member.userType === userType &&
          member.customerId === customerId &&
          !member.deleted,
      )
      if (isThere) throw new Refusal('该成员已在服务团队中')
      team.push(teamMember(db.newId(), colleagueOf(db, userId), userType, { customerId, projectId }))
    }
  })
  rest.post<{ id: string; userId: string }>('/projectMember/update', ({ input, db }) => {
    if (!input.userId) throw new Refusal('请选择新的成员')
    const member = memberOf(db, input.id)
    const user = colleagueOf(db, input.userId)
    Object.assign(member, teamMember(member.id, user, member.userType, member))
  })
  rest.post<{ id: string }>('/projectMember/delete', ({ input, db }) => {
    memberOf(db, input.id).deleted = true
  })
}
