import { emitAppEvent } from '../page/appEvents'

/** Lets every page that shows the customer, or counts it, load anew. */
export function customerChanged() {
  emitAppEvent('updateServiceList')
  emitAppEvent('updateCustomerInfo')
  emitAppEvent('appLaunch')
}
