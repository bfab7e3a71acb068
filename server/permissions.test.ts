import { expect, it } from 'vitest'
import { PAGE_ACTIONS, ROW_ACTIONS } from '@/composables/site/actions/tables'
import { permissionMenu } from './data/permissions.ts'

it('lets a manager do all that a site offers', () => {
  const granted = permissionMenu('StoreManager').flatMap(({ children }) => children.map(({ permission }) => permission))
  const asked = [...ROW_ACTIONS, ...PAGE_ACTIONS].flatMap(({ permission }) => permission || [])
  expect(asked.filter((action) => !granted.includes(`/project/project/myManage/${action}`))).toEqual([])
})
