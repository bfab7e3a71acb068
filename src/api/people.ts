import type { PageResult } from '@/core/rest'
import { get, read } from './define'

export interface StaffUser {
  id: string
  /** The name to show. */
  nickName: string
  /** Object key; may be empty. */
  avatar?: string
  position?: { id: string; typeName?: string }
}

export interface DepartmentTreeNode {
  id: string
  name: string
  children?: DepartmentTreeNode[]
  /** Only where the people were asked for. */
  userList?: StaffUser[]
}

interface StaffFilter {
  /** 1: activated, 2: not yet activated. */
  statusList: number[]
  userType: string
}

export const apiDepartmentTree = get<DepartmentTreeNode[]>('/department/tree')
export const apiDepartmentTreeWithUserTenant = read<DepartmentTreeNode[], StaffFilter & { departmentId?: string }>(
  '/department/treeWithUser/tenant',
)
export const apiUserManagerPage = read<
  PageResult<StaffUser>,
  StaffFilter & { keyword: string; pageNo: number; pageSize: number }
>('/user/manager/page')
