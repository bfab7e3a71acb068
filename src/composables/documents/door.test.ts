/*
 * Checks that values left behind in a form don't reach the server: those of a door record whose
 * fields have gone, and those of an owner that may not or need not be sent.
 */
import { expect, it } from 'vitest'
import { blankDoorRecord, doorRecordChecks, toDoorRecord } from './doorRecord'
import { toHouseholdUpdate, toOwnerForm } from './household'

it('neither checks nor sends what has been typed into fields that are gone', () => {
  const typed = {
    ...blankDoorRecord(),
    decorateStatus: 'decorated',
    decorateType: 'other_company',
    decorator: '金牌装饰公司',
    decoratorTel: '1381',
    redecorateIntention: 1,
    redecorateType: 'part' as const,
    redecorateSpace: 'kitchen,bathroom',
    redecorateRemark: '换冰箱',
  }
  // The words of the first check that fails, or undefined if all pass.
  const problem = (doc: typeof typed) => doorRecordChecks(doc).find(([passed]) => !passed)?.[1]
  expect(problem(typed)).toBe('手机号格式不正确')
  expect(toDoorRecord(typed, '7')).toMatchObject({ redecorateSpace: ['kitchen', 'bathroom'], redecorateRemark: '' })

  // The number "1381" is still in the form, but with no_decorate nobody else did the work, so it
  // is neither checked nor sent.
  const changed = { ...typed, decorateStatus: 'no_decorate', redecorateIntention: 0 }
  expect(problem(changed)).toBeUndefined()
  expect(toDoorRecord(changed, '7')).toMatchObject({
    ...{ decorateStatus: 'no_decorate', decorateType: '', decorator: '', decoratorTel: '' },
    ...{ redecorateIntention: 0, redecorateType: '', redecorateSpace: [] },
  })
})

it('never sends a masked number back, and tells a mall only of those who are filed', () => {
  const door = { id: '7', houseNo: '301', tel: '138****5678' }
  const owner = { ...toOwnerForm(door), syncTrovo: true, guide: { id: 'g', name: '林晓彤' } }
  // The owner isn't filed, so syncTrovo and the guide have no effect: 0 and no salesmanId. The
  // unchanged house number is left out too.
  expect(toHouseholdUpdate(door, owner, { whetherFiling: '0' })).toMatchObject({
    ...{ tel: undefined, houseNo: undefined, whetherSyncTrovo: 0, salesmanId: undefined },
  })
  const filed = { ...owner, tel: '13812345678', houseNo: '302', whetherFiling: '1' }
  // The third argument wins over the form: whetherFiling goes out as "0" though the form says "1".
  expect(toHouseholdUpdate(door, filed, { whetherFiling: '0', cCustomerId: '9' })).toMatchObject({
    ...{
      tel: '13812345678',
      houseNo: '302',
      whetherFiling: '0',
      cCustomerId: '9',
      whetherSyncTrovo: 1,
      salesmanId: 'g',
    },
  })
})
