import { apiReCustomerInfo, apiReCustomerUpdate, type DoorRecord, type Household } from '@/api/canvassing'
import { toHouseholdUpdate, toOwnerForm, type Filing, type OwnerForm } from '../documents/household'
import { maskPhone } from '../record/revealPhone'
import { sharedRecord } from '../record/sharedRecord'
import { announceChange } from './changes'

const isFiled = ({ whetherFiling, ccustomerId }: Household) => whetherFiling === '1' || !!ccustomerId
const isSame = (one: Partial<Household>, other: Partial<Household>) =>
  (one.name ?? '') === (other.name ?? '') && maskPhone(one.tel) === maskPhone(other.tel)

/** Who lives behind a door, saved over what others have learnt there meanwhile; `visit` is what was seen this time. */
export function sharedHousehold(id: string) {
  let opened: Household = { id }
  let door = opened
  const { load, toDoc, save } = sharedRecord({
    load: () => apiReCustomerInfo({ id }),
    toDoc: (stored) => toOwnerForm((door = stored)),
  })

  return {
    load,
    toDoc: (stored: Household) => toDoc((opened = stored)),
    save: (owner: OwnerForm, filing: Filing, visit?: DoorRecord) =>
      save(owner, async (latest) => {
        // Who is on file there now may also be this owner, saved without an answer.
        if (isFiled(door) && !isFiled(opened) && !isSame(door, latest)) {
          announceChange('door')
          return { status: false, message: '该住户已由同事建档，请刷新后查看' }
        }
        const isNewFile = owner.whetherFiling === '1' && opened.whetherFiling !== '1'
        // The customer is filed by the number that has just been looked up.
        const doc = { ...latest, houseNo: owner.houseNo, ...(isNewFile && { tel: owner.tel }) }
        const known = { ...door, houseNo: opened.houseNo }
        return apiReCustomerUpdate({ ...toHouseholdUpdate(known, doc, filing), detailSaveCmd: visit })
      }),
  }
}
