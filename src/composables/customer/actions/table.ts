/*
 * Builds the table of everything that can be done with a customer, which useCustomerActions hands
 * to useRecordActions. Each entry joins a name and a permission to an effect, the guards that come
 * before it and, where needed, a test of visibility. The effects and tests read the target, which
 * tells the list from the customer's file, so one table serves both places. From
 * useCustomerActions only types are imported, which keeps the two modules from depending on each
 * other at run time.
 */
import type { PageParams } from '@/core/navigation'
import { openContractWizard } from '../../contract/contractWizard'
import { openPage, previewSheet } from '../../record/actionEffects'
import { hasCostScheme, leaveSheet, notSwitchedOff, permitted } from '../../record/actionGuards'
import { houseKnown, leaveSheetInFile, noChangeOrders, quotationSettled } from './guards'
import { launchProject } from './launchProject'
import { requestFunds } from './requestFunds'
import type { CustomerAction, CustomerFileTarget, CustomerGuard } from './useCustomerActions'

type Params = (target: CustomerFileTarget) => PageParams

/**
 * With inList this splits paired entries: 传图纸 shows in the list and 传资料 in the file, though both
 * run uploadDrawings.
 */
const inFile = (target: CustomerFileTarget) => target.inFile
const inList = (target: CustomerFileTarget) => !target.inFile

/**
 * The sheet, the switches and the permission come ahead of an entry's own checks, so those ask the
 * server or the user nothing for a tap that is refused anyway.
 */
const mayTap: CustomerGuard[] = [leaveSheetInFile, notSwitchedOff, permitted]

/**
 * An entry's checks go between mayTap and leaveSheet. Because more is spread last, guards given
 * there replace the whole list: launchProject and requestFunds pass mayTap alone, as they close
 * the sheet themselves once their questions are answered.
 */
const action = (
  name: string,
  permission: string,
  run: CustomerAction['run'],
  { checks = [], ...more }: Partial<CustomerAction> & { checks?: CustomerGuard[] } = {},
): CustomerAction => ({ name, permission, run, guards: [...mayTap, ...checks, leaveSheet], ...more })

/** With all that most pages are told about a customer. */
const known =
  (more: Params = () => ({})): Params =>
  (target) => ({ ...target.params, ...more(target) })

/** The customer as the pages for money and contracts know it. */
const asOwner: Params = ({ customerId, params: { projectId } }) => ({ customerId, projectId })

/** A form opened from the list makes room for the customer's file, which then shows this tab. */
const thenShow = (tab: string, target: CustomerFileTarget) => (target.inFile ? {} : { tab })

const uploadDrawings = openPage('uploadDrawings', (target: CustomerFileTarget) => {
  // From the list this gives the customerId and the tab DrawingInfo, from the file the customerId
  // alone.
  return { customerId: target.customerId, ...thenShow('DrawingInfo', target) }
})
const uploadContract = openPage('uploadContract', (target: CustomerFileTarget) => {
  // In the file projectId is undefined here, because the target's params carry it only in the
  // list.
  return { ...asOwner(target), ...thenShow('ContractQuotation', target) }
})
function signOnline({ customerId, customerName, customer, params }: CustomerFileTarget) {
  const signer = { customerId, customerName, customerTel: customer.tel }
  // The order of the spreads matters: undefined overrides the projectId that params bring from the
  // list, and the signer's fields come last so that they win.
  return openContractWizard(customer, { ...params, projectId: undefined, ...signer })
}

/** In sight in the list and at the foot of the customer's file; each names some of them in its own way. */
const inSight = [
  action(
    '派尺',
    'sendRuler',
    openPage('dispatchMeasure', ({ customerId, customerName, customer: { projectId } }) => {
      // Read from the customer, as params have no projectId in the file.
      return { customerId, customerName, projectId }
    }),
    { icon: 'paichi', checks: [houseKnown] },
  ),
  action('传图纸', 'uploadDrawings', uploadDrawings, { icon: 'chuantuzhi', visible: inList }),
  action(
    '收款',
    'collection',
    openPage('paymentInfo', (target) => {
      return { ...asOwner(target), tab: 'PaymentRecords', tagsChecked: 'collectAndRefund' }
    }),
    { icon: 'shoukuan' },
  ),
  action(
    '合同报价',
    'contractQuotation',
    (target) => target.chooseContractType((type) => (type === 'paper' ? uploadContract : signOnline)(target)),
    { icon: 'hetongbaojia', visible: inList, checks: [houseKnown] },
  ),
  action('合同', 'contractQuotation', uploadContract, { icon: 'hetongbaojia', visible: inFile, checks: [houseKnown] }),
  action('传资料', 'uploadDrawings', uploadDrawings, { icon: 'chuantuzhi', visible: inFile }),
]

const inSheet = [
  action('项目发起', 'projectInit', launchProject, { guards: mayTap }),
  action(
    '跟进',
    'follow',
    openPage(
      'followInfo',
      known((target) => thenShow('FollowupRecords', target)),
    ),
  ),
  action('弃单', 'lostOrder', ({ giveUp }) => giveUp()),
  action(
    '分配',
    'distribution',
    openPage(
      'updateCustomerBelong',
      known((target) => ({ fromType: 'customer', ...thenShow('ServiceTeam', target) })),
    ),
  ),
  action(
    '项目变更',
    'projectChange',
    openPage(
      'change-project-contract',
      known((target) => ({ ...asOwner(target), tab: 'ContractQuotation' })),
    ),
    { checks: [noChangeOrders] },
  ),
  action('业主选材', 'materialSelection', openPage('material-selection', known()), { checks: [quotationSettled] }),
  action('项目请款', 'requestFunds', requestFunds, { guards: mayTap }),
  action(
    '注意事项',
    '',
    openPage(
      'precautions-list',
      known(({ customerId }) => ({ customerId, fromType: 'service' })),
    ),
  ),
  action('项目成控', 'projectControl', previewSheet('CustomerCostSchemeFile'), {
    // The sheet looks up the scheme only when opened from the list. A scheme without a
    // controlMethod hides this entry; no scheme at all leaves it visible, and hasCostScheme has to
    // deal with that.
    visible: (target) => inList(target) && target.showsCostControl,
    checks: [leaveSheet, hasCostScheme],
  }),
]

export const CUSTOMER_ACTIONS: CustomerAction[] = [...inSight, ...inSheet]
