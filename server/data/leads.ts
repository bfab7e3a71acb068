/*
 * Generates the company's leads, as many as its planned number of customers, and ties some of them
 * to existing customers. A tied lead takes over the customer's name, phone and first guide; the
 * others get made-up ones. A companion test matches records to a person across both ids, so that
 * notes from before the change stay findable.
 */
import { collection, type Database } from '../database.ts'
import { customers, firstGuideOf } from './customers.ts'
import { estates } from './estates.ts'
import { fullName, mobile } from './people.ts'
import { colleague, staff } from './staff.ts'

/** People who have shown interest; of each five, two have become customers. */
export const leads = collection('leads', (db, random) =>
  Array.from({ length: db.company.customers }, (_, index) => {
    // Indexes 0, 1, 5, 6 and so on take the customer at the same index, which must exist.
    const customer = index % 5 < 2 ? customers(db)[index]! : undefined
    const guide = colleague(db, random, 'ShoppingGuide')
    const owner = customer ? firstGuideOf(db, customer) : guide
    const creator = random.chance(0.8) ? owner : staff(db)[0]!
    // Dated three days before the customer record, so that the lead comes first.
    const createTime = customer
      ? customer.createTime - 3 * 86_400_000
      : Math.min(db.day(-index, random.whole(9, 20), random.whole(0, 59)), Date.now())
    const end = customer?.createTime ?? Date.now()
    // Setting the hour can push the moment outside the span between createTime and end, so
    // activeTime is clamped below.
    const active = new Date(createTime + random.next() * (end - createTime)).setHours(
      random.whole(8, 21),
      random.whole(0, 59),
    )
    return {
      id: `${db.company.id}4${String(index + 1).padStart(4, '0')}`,
      name: customer?.name ?? fullName(random),
      tel: customer?.tel ?? mobile(random),
      status: customer ? 'customer_saved' : 'customer_not',
      region: random.pick(estates).region.parentIdsName.split('.').slice(1).join(''),
      salesmanId: owner.id,
      shopId: owner.department.id,
      shopName: owner.department.name,
      creatorId: creator.id,
      /** Whom the lead has become. */
      customerId: customer?.id,
      avatar: '',
      createTime,
      activeTime: Math.max(createTime, Math.min(active, end)),
    }
  }),
)

export type Lead = ReturnType<typeof leads>[number]

/** Tells the records about somebody: for a customer also those about the lead that they were. */
export function isAbout(db: Database, id = '') {
  const lead = leads(db).find(({ customerId }) => customerId === id)
  const ids = [id, lead?.id]
  // Without a matching lead, ids contains undefined; the check on customerId keeps records without
  // a customer from matching it.
  return ({ customerId }: { customerId?: string }) => !!customerId && ids.includes(customerId)
}
