import { ref } from 'vue'
import { apiCostSchemeGetByCustomerId } from '@/api/contract'
import type { Customer } from '@/api/customer'
import { apiProjectInfoCheckOperationPermission } from '@/api/project'
import { ask } from '../../page/serverCalls'
import { sharedByPage } from '../../page/sharedByPage'
import type { CustomerTarget } from '../../record/actionGuards'
import { useRecordActions, type Action, type ActionTarget, type Guard } from '../../record/useRecordActions'
import { useSwitchControl } from '../../record/useSwitchControl'
import { announceChange } from '../changes'
import { CUSTOMER_ACTIONS } from './table'

/** Signed online, or on paper and filed afterwards. */
export type ContractType = 'electronic' | 'paper'

/** What the list of customers and the file of a customer tell about themselves. */
interface CustomerPlace extends Pick<ActionTarget, 'tableType'> {
  readonly customer: Customer
  /** The customer's file lies below the forms, which go back to it. */
  readonly inFile: boolean
  /** Asks for the reason and ends the customer's order. */
  giveUp: () => unknown
  chooseContractType: (chosen: (type: ContractType) => unknown) => unknown
}

export interface CustomerFileTarget extends CustomerTarget, CustomerPlace {
  /** False when the costs are controlled without a scheme that could be shown. */
  readonly showsCostControl: boolean
}

export type CustomerAction = Action<CustomerFileTarget>
export type CustomerGuard = Guard<CustomerFileTarget>

const useCustomerSwitches = sharedByPage(() => {
  const switches = useSwitchControl({
    category: 'project_completion_customer_restrictions',
    checkPermissionApi: apiProjectInfoCheckOperationPermission,
  })
  void switches.initConfig()
  return switches
})

/** The actions of one customer. */
export function useCustomerActions(getPlace: () => CustomerPlace) {
  const showsCostControl = ref(true)

  function target(): CustomerFileTarget {
    const place = getPlace()
    const { customer, tableType, inFile } = place
    const { id, name, salesman, salesmanId, shopId, shopName, projectId } = customer
    return {
      ...place,
      id,
      customerId: id,
      customerName: name ?? '',
      showsCostControl: showsCostControl.value,
      params: { id, name, salesman, salesmanId, shopId, shopName, tableType, ...(!inFile && { projectId }) },
      changed: () => announceChange('customer'),
    }
  }

  const switches = useCustomerSwitches()
  const actions = useRecordActions({ list: 'service', table: CUSTOMER_ACTIONS, target, switches })

  async function openSheet() {
    const { customerId, inFile } = target()
    if (!inFile) {
      const scheme = (await ask(() => apiCostSchemeGetByCustomerId({ customerId })))?.data
      showsCostControl.value = !scheme || !!scheme.controlMethod
    }
    await actions.openSheet()
  }

  return { ...actions, openSheet }
}
