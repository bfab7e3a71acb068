import { Refusal, type Service } from '../service.ts'
import { staff } from '../data/staff.ts'
import { permissionMenu } from '../data/permissions.ts'

/** The company that the session is in and what its people may do there. */
export function companyArea(rest: Service) {
  rest.get('/tenant/manager/currentTenant', ({ db: { company } }) => ({
    id: company.id,
    corpName: company.corpName,
    shortName: company.shortName,
    address: company.address,
    logo: [{ path: `VELK/images/company/${company.id}.png` }],
  }))
  rest.get('/tenant/owner', ({ db }) => {
    const { id, name, phone } = staff(db).find(({ position }) => position.type === 'Boss')!
    return { id, name, phone }
  })
  rest.get('/varnelOrg/checkTenantVarnelOrgRelation', ({ db: { company } }) => {
    if (!company.bound) throw new Refusal('当前企业未关联 KOVA 商场', 'NOT_RELATED_KOVADPORT')
    return true
  })
  rest.get('/permission/menu', ({ user }) => permissionMenu(user.position.type))
}
