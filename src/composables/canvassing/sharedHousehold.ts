import { apiReCustomerInfo, apiReCustomerUpdate, type DoorRecord, type Household } from '@/api/canvassing'
import { toHouseholdUpdate, toOwnerForm, type Filing, type OwnerForm } from '../documents/household'
import { sharedRecord } from '../record/sharedRecord'

/** Who lives behind a door, saved over what others have learnt there meanwhile; `visit` is what was seen this time. */
export function sharedHousehold(id: string) {
  let door: Household = { id }
  const { load, toDoc, save } = sharedRecord({
    load: () => apiReCustomerInfo({ id }),
    toDoc: (stored) => toOwnerForm((door = stored)),
  })

  return {
    load,
    toDoc,
    save: (owner: OwnerForm, filing: Filing, visit?: DoorRecord) =>
      save(owner, (latest) => {
        const isNewFile = owner.whetherFiling === '1' && door.whetherFiling !== '1'
        // The customer is filed by the number that has just been looked up.
        const doc = isNewFile ? { ...latest, tel: owner.tel } : latest
        return apiReCustomerUpdate({ ...toHouseholdUpdate(door, doc, filing), detailSaveCmd: visit })
      }),
  }
}
