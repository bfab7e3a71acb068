import { emitAppEvent } from '../page/appEvents'

/** Lets every page that shows approvals, or counts them, load anew. */
export function approvalsChanged() {
  emitAppEvent('refresh_audit_flow_detail')
  emitAppEvent('refresh_audit_flow_list')
  emitAppEvent('appLaunch')
}
