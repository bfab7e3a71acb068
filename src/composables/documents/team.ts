/*
 * Turns the people assigned to a customer into form fields, one for each role, and writes the
 * user's choices back into the same team object. Loaded members are first grouped by role; a field
 * is then built for each role that is wanted or already has a group. The callbacks of a field
 * change the team in place, while the people shown are those found when the field was built, so
 * the fields have to be built again after a change.
 */
import type { MemberGroup } from '@/api/project'
import type { PeopleField } from '../forms/docFields'
import { pick } from '../pickers/pick'
import { loadMembers, loadTeamRoles, type TeamRole } from '../record/teamRoles'

/** Who is to build for a customer, role by role. */
export interface Team {
  roles: TeamRole[]
  groups: MemberGroup[]
  /** Whom the user has chosen the last time. */
  earlier: MemberGroup[]
}

/** They serve the customer already, before there is a project. */
const ALREADY_THERE = ['SALES_PERSON', 'DESIGNER']

type Person = MemberGroup['userList'][number]

/** People by their roles, in the order in which the roles come up. */
export function groupByRole(members: { userType?: string; userList: Person[] }[]): MemberGroup[] {
  const groups = new Map<string, Person[]>()
  for (const { userType, userList } of members) {
    if (!userType || ALREADY_THERE.includes(userType)) continue
    // A role keeps the place of its first appearance, and later entries are appended: A with 1, B
    // with 2, A with 3 gives A with 1 and 3, then B with 2. Spreading into a new array leaves the
    // lists passed in untouched.
    groups.set(userType, [...(groups.get(userType) ?? []), ...userList])
  }
  return [...groups].map(([userType, userList]) => ({ userType, userList }))
}

export async function loadTeam(customerId: string): Promise<Team> {
  const [roles, members] = await Promise.all([loadTeamRoles(), loadMembers(customerId)])
  const groups = groupByRole(
    members.map(({ userType, userId, userName, postId = '' }) => ({
      userType,
      userList: [{ userId, userName, postId }],
    })),
  )
  return { roles, groups, earlier: [] }
}

const peopleIn = (groups: MemberGroup[], role: string) =>
  groups.find(({ userType }) => userType === role)?.userList ?? []

/**
 * An emptied role keeps its group, so its field stays even when the role isn't wanted.
 */
function assign({ groups }: Team, userType: string, userList: Person[]) {
  const group = groups.find((entry) => entry.userType === userType)
  if (group) group.userList = userList
  else groups.push({ userType, userList })
}

async function choose(team: Team, role: string) {
  const people = await pick('refresh_select_user_list', 'user-select', { selectType: 'single' })
  if (!people?.length) return
  assign(
    team,
    role,
    people.map(({ id, name, position }) => ({ userId: id, userName: name, postId: position?.id ?? '' })),
  )
}

function roleField(team: Team, { key, title }: TeamRole): PeopleField {
  const [people, earlier] = [peopleIn(team.groups, key), peopleIn(team.earlier, key)]
  // With a chosen and a and b known from earlier, b is new, so the earlier choice is offered;
  // taking it replaces the present list.
  const isNew = ({ userId }: Person) => !people.some((person) => person.userId === userId)
  return {
    is: 'people',
    label: title,
    people,
    choose: () => choose(team, key),
    remove(id) {
      const others = people.filter(({ userId }) => userId !== id)
      assign(team, key, others)
    },
    earlier: earlier.some(isNew)
      ? {
          names: earlier.map(({ userName }) => userName).join('、'),
          take: () => assign(team, key, [...earlier]),
          forget: () => (team.earlier = team.earlier.filter(({ userType }) => userType !== key)),
        }
      : undefined,
  }
}

/** The roles that are wanted or taken. */
export const teamFields = (team: Team) =>
  team.roles
    .filter(({ key }) => !ALREADY_THERE.includes(key))
    .filter(({ key, isWanted }) => isWanted || team.groups.some(({ userType }) => userType === key))
    .map((role) => roleField(team, role))
