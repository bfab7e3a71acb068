import { collection, type Database } from '../database.ts'
import { customers } from './customers.ts'
import { estates } from './estates.ts'
import { fullName, mobile } from './people.ts'
import { colleague, staff } from './staff.ts'

/** People who have shown interest; of each five, two have become customers. */
export const leads = collection('leads', (db, random) =>
  Array.from({ length: db.company.customers }, (_, index) => {
    const customer = index % 5 < 2 ? customers(db)[index]! : undefined
    const guide = colleague(db, random, 'ShoppingGuide')
    const owner = staff(db).find(({ id }) => id === customer?.salesmanId) ?? guide
    const creator = random.chance(0.8) ? owner : staff(db)[0]!
    const createTime = customer
      ? customer.createTime - 3 * 86_400_000
      : Math.min(db.day(-index, random.whole(9, 20), random.whole(0, 59)), Date.now())
    const end = customer?.createTime ?? Date.now()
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
      salesman: owner.name,
      salesmanId: owner.id,
      shopId: owner.department.id,
      shopName: owner.department.name,
      creatorId: creator.id,
      customerSalesman: customer?.salesman ?? '',
      customerInfo: customer && {
        id: customer.id,
        salesman: customer.salesman,
        shopName: customer.shopName,
        createTime: customer.createTime,
      },
      avatar: '',
      createTime,
      activeTime: Math.max(createTime, Math.min(active, end)),
    }
  }),
)

/** Tells the records about somebody: for a customer also those about the lead that they were. */
export function isAbout(db: Database, id = '') {
  const lead = leads(db).find(({ customerInfo }) => customerInfo?.id === id)
  const ids = [id, lead?.id]
  return ({ customerId }: { customerId?: string }) => !!customerId && ids.includes(customerId)
}
