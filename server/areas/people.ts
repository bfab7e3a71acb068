/*
 * Supplies pickers with departments and staff, either as a tree or as a searchable page. Both
 * staff routes choose people through isWanted and strip them with withoutAccount before they are
 * sent, since the stored records carry account data such as the password.
 */
import { departments, type Department } from '../data/departments.ts'
import { positions } from '../data/positions.ts'
import { staff, withoutAccount, type Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { mentions, passes } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'

interface PeopleQuery {
  departmentId?: string
  statusList?: number[]
  userType?: string
  keyword?: string
  pageNo?: number
  pageSize?: number
}

/** Kinds of people that pickers ask for, by the positions that belong to them. */
const KINDS: Record<string, (keyof typeof positions)[]> = {
  DESIGNER: ['Designer'],
  SALES_PERSON: ['ShoppingGuide', 'StoreManager'],
  PROJECT_MANAGER: ['ProjectManager', 'ProjectManagerOutside'],
  ENGINEERING_MANAGER: ['EngineeringHousekeeper'],
  WORKER: ['Worker', 'WorkerOutside'],
}

/**
 * Takes the query first and returns the test for one person, so it can be handed straight to
 * filter.
 */
const isWanted = ({ userType, statusList }: PeopleQuery) => {
  // An unknown userType yields undefined, just as an omitted one does. In the test below, an
  // account with a password counts as status 1 and one without as status 2.
  const wanted = KINDS[userType ?? '']
  // Who has cancelled the account has no number any more, and nobody to see to what they are given.
  return ({ phone, position, account }: Staff) =>
    !!phone && passes(position.type, wanted) && passes(account.password ? 1 : 2, statusList)
}

interface DepartmentNode extends Department {
  children: DepartmentNode[]
  userList?: object[]
}

/**
 * Builds the children of one parent and calls itself for each of them, ending at departments that
 * have none. A department must never lie below itself, or this wouldn't end. Without people,
 * userList stays undefined and drops out of the JSON.
 */
function departmentTree(db: Database, parentId: string, people?: Staff[]): DepartmentNode[] {
  return departments(db)
    .filter((department) => department.parentId === parentId)
    .map((department) => ({
      ...department,
      children: departmentTree(db, department.id, people),
      userList: people?.filter((user) => user.department.id === department.id).map(withoutAccount),
    }))
}

/** The departments and people that pickers choose from. */
export function peopleArea(rest: Service) {
  // Departments at the top have '0' as their parentId.
  rest.get('/department/tree', ({ db }) => departmentTree(db, '0'))
  rest.post<PeopleQuery>('/department/treeWithUser/tenant', ({ input, db }) => {
    const tree = departmentTree(db, '0', staff(db).filter(isWanted(input)))
    if (!input.departmentId) return tree
    // Stops descending at the department asked for and returns it with its whole subtree. An
    // unknown id gives an empty list.
    const find = (nodes: DepartmentNode[]): DepartmentNode[] =>
      nodes.flatMap((node) => (node.id === input.departmentId ? node : find(node.children)))
    return find(tree)
  })
  rest.post<PeopleQuery>('/user/manager/page', ({ input, db }) => {
    const found = staff(db).filter((user) => isWanted(input)(user) && mentions([user.name, user.phone], input.keyword))
    return pageOf(found.map(withoutAccount), input)
  })
}
