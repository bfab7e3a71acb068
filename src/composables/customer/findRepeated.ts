import { apiCustomerCheckCustomerRepeat, apiCustomerCheckCustomerRepeatStatus } from '@/api/customer'
import { withOverlay } from '@/core/feedback'
import { dataOf } from '@/core/reply'

/** Who is on file with a phone number already, nothing when that can't be known; and whether the company files others. */
export const findRepeated = (tel: string, buildingId?: string) =>
  withOverlay(() =>
    Promise.all([
      dataOf(apiCustomerCheckCustomerRepeat({ tel, buildingId })),
      dataOf(apiCustomerCheckCustomerRepeatStatus()),
    ]),
  )
