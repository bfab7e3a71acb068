import type { DepartmentTreeNode, StaffUser } from '@/api/people'
import type { PickedPerson } from '@/api/picked'
import type { PageEntry } from '@/core/navigation'

/** The most people that may be picked at once. */
export const MOST_PEOPLE = 10

export interface Department {
  id: string
  name: string
  isPeople: false
  /** Departments first, then people. */
  children: StaffNode[]
}

export type StaffNode = Department | PickedPerson

export const toPerson = ({ id, nickName, avatar, position }: StaffUser): PickedPerson => ({
  id,
  name: nickName,
  avatar,
  isPeople: true,
  position,
})

export const toDepartment = ({ id, name, children, userList }: DepartmentTreeNode): Department => ({
  id,
  name,
  isPeople: false,
  children: [...(children ?? []).map(toDepartment), ...(userList ?? []).map(toPerson)],
})

/** Whom the opener of the page wants to choose from. */
export const staffFilter = ({ userType = '', isAddUnactivated }: PageEntry['query']) => ({
  userType,
  statusList: isAddUnactivated === '1' ? [1, 2] : [1],
})
