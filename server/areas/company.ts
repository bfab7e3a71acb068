/*
 * Answers what the app asks about the company of the session: its details, its owner, its tie to
 * the mall, the menu for the user's position, and the scope through which the user reaches a
 * record. The routes only read data.
 */
import type { DataScope } from '../../src/api/tenant.ts'
import { customers, projects } from '../data/customers.ts'
import { departments } from '../data/departments.ts'
import { leads } from '../data/leads.ts'
import { permissionMenu } from '../data/permissions.ts'
import { scopeFilter } from '../data/scopes.ts'
import { companyOwner } from '../data/staff.ts'
import { Refusal, type Service } from '../service.ts'

/** The company that the session is in and what its people may do there. */
export function companyArea(rest: Service) {
  rest.get('/tenant/manager/currentTenant', ({ db, db: { company } }) => {
    // The company resides in its first store.
    const { lng, lat } = departments(db).find(({ store }) => store) ?? {}
    // A company without a store still gets its details, with lng and lat undefined.
    return {
      id: company.id,
      corpName: company.corpName,
      shortName: company.shortName,
      address: company.address,
      lng,
      lat,
      businessLicenseCode: '91330108MA2GK7QX3C',
      legalPersonName: companyOwner(db).name,
      corpTel: companyOwner(db).phone,
      logo: [{ path: `VELK/images/company/${company.id}.png` }],
    }
  })
  rest.get('/tenant/owner', ({ db }) => {
    const { id, name, phone } = companyOwner(db)
    return { id, name, nickName: name, phone }
  })
  rest.get('/varnelOrg/checkTenantVarnelOrgRelation', ({ db: { company } }) => {
    if (!company.bound) throw new Refusal('当前企业未关联 KOVA 商场', 'NOT_RELATED_KOVADPORT')
    return true
  })
  rest.get('/permission/menu', ({ user }) => permissionMenu(user.position.type))

  // The narrowest scope that covers a record, but a manager sees everything as a manager.
  rest.get('/dataScope/belong', ({ input, db, user }) => {
    // Customers and leads carry their own id as customerId here, so that the scope filter can
    // treat them like projects.
    const byCustomer = <Entry extends { id: string }>(entry: Entry) => ({ ...entry, customerId: entry.id })
    // An unknown type picks no list, and the answer is then undefined.
    const records = {
      customer: customers(db).map(byCustomer),
      leads: leads(db).map(byCustomer),
      project: projects(db),
    }[input.type!]
    const record = records?.find(({ id }) => id === input.id)
    // The order decides, as the first match is returned: somebody who both manages and created a
    // record gets myManage.
    const scopes: DataScope[] = ['myManage', 'myServe', 'myCreate']
    return record && scopes.find((scope) => scopeFilter(db, user, scope)(record))
  })
}
