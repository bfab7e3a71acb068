import { announcer } from '../page/appEvents'

const SHOWN = ['updateServiceList', 'updateCustomerInfo'] as const

/** Lets all pages load anew that show what was changed of a customer or a lead. What is filed for a customer shows in the customer's state, too. */
export const announceChange = announcer({
  customer: SHOWN,
  lead: ['refreshPotential'],
  /** What was said to either of them. */
  talks: [...SHOWN, 'refreshPotential', 'updateFollowRecordsList'],
  team: [...SHOWN, 'edit-project-member'],
  drawings: [...SHOWN, 'updateDrawingList'],
  /** Contracts and quotations. */
  contracts: [...SHOWN, 'updateContractQuotation'],
  /** What was paid, or asked for. */
  payments: [...SHOWN, 'updatePayRecordsList'],
  papers: ['updateCustomerImportantFile'],
  notes: ['PrecautionsRefresh'],
})
