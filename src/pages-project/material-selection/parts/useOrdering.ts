import { apiProjectInfoCheckOperationPermission } from '@/api/project'
import { useSwitchControl } from '@/composables/record/useSwitchControl'

const ORDERING = '选材下单'

/** Whether materials may still be ordered for the customer: companies can forbid it once the project is closed. */
export function useOrdering(customerId: string) {
  const switches = useSwitchControl({
    category: 'project_completion_customer_restrictions',
    checkPermissionApi: apiProjectInfoCheckOperationPermission,
  })

  async function learn() {
    await switches.initConfig()
    await switches.loadRowDisabledStatus(customerId, [ORDERING])
  }
  void learn()

  return { learn, isForbidden: () => switches.checkButtonDisabled(customerId, ORDERING) }
}
