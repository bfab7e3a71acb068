import { phonePlugin } from './plugin'
import { facility } from './shell'

export type { PermissionStates } from './plugin'

/** Whether the app holds an Android permission ("android.permission.CAMERA"). */
export const hasPermission = facility(
  'hasPermission',
  async (name: string) => (await phonePlugin.hasPermission({ name })).granted,
)

/** What the phone's settings allow the app, as far as the phone tells. */
export const permissionStates = facility('permissionStates', () => phonePlugin.permissionStates())
