import { collection, type Database, type Group } from '../database.ts'
import type { Random } from '../random.ts'
import { departments } from './departments.ts'
import { positions, type PositionType } from './positions.ts'

const PASSWORD = 'Home2027'
const WOMAN = /[静彤雅涵怡琪桐洁诺溪清玲燕娟菊兰汐妍]/

const position = (type: PositionType) => ({
  id: String(Object.keys(positions).indexOf(type) + 1),
  type: type as string,
  name: positions[type],
  typeName: positions[type],
})

/** The people of a company with their accounts. */
export const staff = collection('staff', (db, random) =>
  db.company.team.map(([name, type, departmentName, knownPhone], index) => {
    const phone = knownPhone ?? `13${random.pick([5, 6, 7, 8, 9])}57${random.whole(0, 9)}${random.whole(10000, 99999)}`
    const department = departments(db).find((entry) => entry.name === departmentName)!
    const number = String(index + 1).padStart(3, '0')
    return {
      id: `${db.company.id}1${number}`,
      userName: phone,
      nickName: name,
      name,
      phone,
      email: '',
      address: department.address,
      avatar: `VELK/images/people/${WOMAN.test(name) ? 'woman' : 'man'}-${(index % 4) + 1}.png`,
      userType: 'BUSINESS' as const,
      accountBindingId: `${db.company.id}8${number}`,
      position: position(type),
      tenant: { id: db.company.id, corpName: db.company.corpName },
      department,
      account: {
        // The newest colleague has not chosen a password yet, another one's is known to be weak.
        password: phone === '13800000004' ? '' : PASSWORD,
        weak: phone === '13800000005',
        /** Since when the person's WeChat is bound; never is infinite. */
        wechatBoundAt: 0,
      },
    }
  }),
)

export type Staff = ReturnType<typeof staff>[number]

/** Who answers for the company. */
export const companyOwner = (db: Database) => staff(db).find(({ position }) => position.type === 'Boss')!

/** The first of a post serves more customers than the others, so the demonstration accounts have enough to do. */
export function colleague(db: Database, random: Random, position: string) {
  const candidates = staff(db).filter((user) => user.position.type === position)
  return random.chance(0.3) ? candidates[0]! : random.pick(candidates)
}

/** A person as the service hands it out. */
export const withoutAccount = ({ account, ...user }: Staff) => ({
  ...user,
  changePasswordOnFirstLogon: !account.password,
})

/** The accounts of a phone number, one for each company that knows it. */
export const accountsOf = (group: Group, phone: unknown) =>
  group.databases.flatMap((db) =>
    staff(db)
      .filter((user) => user.phone === phone)
      .map((user) => ({ db, user })),
  )
