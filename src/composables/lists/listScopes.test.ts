/*
 * Checks which scope a list opens in, given a position and the scopes its permission codes grant;
 * the same position can open differently in another list.
 */
import { expect, it } from 'vitest'
import { resolveScope, type ListKey } from './listScopes'

it.each<[list: ListKey, position: string, scopes: string, opens: string]>([
  ['project', 'StoreManager', 'myCreate myServe myManage', 'myManage'],
  ['project', 'ProjectManager', 'myServe myManage', 'myServe'],
  ['project', 'RetailEngineeringDepartmentManager', 'myServe myManage', 'myManage'],
  ['service', 'RetailEngineeringDepartmentManager', 'myServe myManage', 'myServe'],
  ['project', 'Designer', 'myManage', 'myManage'],
  ['potential', 'Boss', 'myCreate', 'myCreate'],
  ['potential', 'Designer', 'myServe myManage', 'myManage'],
  ['service', '', '', 'myCreate'],
])('the list "%s" of a %s who holds "%s" opens in %s', (list, position, scopes, opens) => {
  // An empty `scopes` still splits into one empty string, giving `/project/service/`, which
  // matches no scope and so tests the fallback.
  const codes = scopes.split(' ').map((scope) => `/project/${list}/${scope}`)
  expect(resolveScope(list, position, codes)).toBe(opens)
})
