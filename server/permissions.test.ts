/*
 * Checks the permission codes that positions get from their menus against the actions that the
 * site tables offer, and against a list of single actions for project managers and workers.
 */
import { expect, it } from 'vitest'
import { PAGE_ACTIONS, ROW_ACTIONS } from '@/composables/site/actions/tables'
import { permissionMenu } from './data/permissions.ts'

const codesOf = (position: string) =>
  permissionMenu(position).flatMap(({ children }) => children.map(({ permission }) => permission))

it('lets a manager do all that a site offers', () => {
  const granted = codesOf('StoreManager')
  // Actions that name no permission drop out here, as an empty list flattens to nothing.
  const asked = [...ROW_ACTIONS, ...PAGE_ACTIONS].flatMap(({ permission }) => permission || [])
  // Comparing with an empty list makes a failure name the missing codes.
  expect(asked.filter((action) => !granted.includes(`/project/project/myManage/${action}`))).toEqual([])
})

it.each([
  ['broadcast', true],
  ['requestFunds', true],
  ['penaltyTicket', false],
  ['paymentInfo', false],
  ['cancelContract', false],
  ['cancelPay', false],
  ['Pleaseinvoice', false],
  ['workSiteBlanking/cancel', false],
])('grants %s to project managers, and to workers: %s', (action, isForWorkers) => {
  const code = `/project/project/myServe/${action}`
  const granted = ['ProjectManager', 'Worker', 'WorkerOutside'].map((position) => codesOf(position).includes(code))
  expect(granted).toEqual([true, isForWorkers, isForWorkers])
})
