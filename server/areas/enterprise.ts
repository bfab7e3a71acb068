/*
 * Signs up companies and ties them to a mall. Joining adds a new database to the group, with the
 * contact as its first team member. Binding takes two steps: the mall login puts a token into the
 * group's mallTokens, and the bind route uses it up and marks the company as bound. After that the
 * company gets the list of malls, whose guides and departments are drawn from its own staff.
 */
import { randomUUID } from 'node:crypto'
import { customerOf } from '../data/customers.ts'
import { staff } from '../data/staff.ts'
import { Database } from '../database.ts'
import { mentions, passes } from '../filters.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { checkSmsCode } from './smsCodes.ts'

interface JoinForm {
  corpName: string
  contactName: string
  contactPhone: string
  verifyCode: string
  locationAddress: string
}

const MALLS = [
  { orgId: 'mall-1', orgName: 'KOVA滨江商场' },
  { orgId: 'mall-2', orgName: 'KOVA城西商场' },
] as const

interface MallQuery {
  orgId: string
  departmentId?: string
  keyword?: string
  pageNo?: number
  pageSize?: number
}

/** Only the first mall knows the company's guides. */
const guidesIn = (db: Database, orgId?: string) =>
  orgId === MALLS[0].orgId ? staff(db).filter(({ position }) => position.type === 'ShoppingGuide') : []

/** Companies that sign up and their binding to a KOVA mall. */
export function enterpriseArea(rest: Service) {
  rest.open.post<JoinForm>('/tenant/join', ({ input, db: { group } }) => {
    const { corpName, contactName, contactPhone, locationAddress } = input
    checkSmsCode(group, contactPhone, input.verifyCode)
    // Names are compared exactly, across the companies of the group.
    if (group.databases.some(({ company }) => company.corpName === corpName)) throw new Refusal('该企业已入驻')
    // Ids count on from 1001: with two databases present, the next company gets 1003.
    const company = {
      id: String(1001 + group.databases.length),
      corpName,
      shortName: corpName,
      address: locationAddress,
      bound: false,
      customers: 0,
      departments: [{ name: '总经办' }],
      team: [[contactName, 'Boss', '总经办', contactPhone]] satisfies Database['company']['team'],
    }
    group.databases.push(new Database(company, group))
  })

  rest.post<{ authToken: string }>('/tenant/manager/bind', ({ input, db }) => {
    // Deleting tells whether the token was there, so the check and its use are one step and a
    // token binds once.
    if (!db.group.mallTokens.delete(input.authToken)) throw new Refusal('商场授权已失效，请重新登录授权')
    db.company.bound = true
  })

  rest.get('/varnelOrg/getCurrentUserVarnelOrg', ({ db: { company } }) => (company.bound ? MALLS : []))
  rest.get('/varnelOrg/org/departmentTree', ({ input, db }) => {
    // Keyed by department id, so a department with several guides appears once.
    const stores = new Map(guidesIn(db, input.orgId).map(({ department }) => [department.id, department]))
    const children = [...stores.values()].map(({ id, name }) => ({ id, name, children: [] }))
    // Without guides the tree is empty, rather than a root with nothing beneath it.
    return children.length ? [{ id: 'home', name: '家装馆', children }] : []
  })
  rest.post<MallQuery>('/varnelOrg/user/page', ({ input, db }) => {
    const found = guidesIn(db, input.orgId).filter(
      ({ name, phone, department }) =>
        mentions([name, phone], input.keyword) && passes(department.id, input.departmentId),
    )
    // The prefix sets mall users apart from staff ids: 7 becomes mall7.
    const users = found.map(({ id, name, avatar }) => ({ id: `mall${id}`, name, avatar }))
    return pageOf(users, input)
  })
  rest.post('/openapi/customer/saveToKOVA', ({ input, db }) => {
    const customer = customerOf(db, input.customerId)
    if (customer.sourceCustomerId) throw new Refusal('该客户已同步到商场')
    // The new id also serves as the mark by which a second transfer is refused above.
    customer.sourceCustomerId = db.newId()
  })
}

/**
 * The token goes into the group rather than into one company's database, which is where the bind
 * route looks for it.
 */
export function mallArea(gateway: Service) {
  gateway.open.post<{ identifier: string; credential: string }>('/oauth/mobile/login', ({ input, db: { group } }) => {
    if (!input.identifier?.includes('@') || input.credential !== 'Home2027') throw new Refusal('商场账号或密码错误')
    const token = randomUUID()
    group.mallTokens.add(token)
    return { token }
  })
}
