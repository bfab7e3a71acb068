/*
 * Answers questions about a company's parameters, switches, whitelists and business rules, all of
 * them looked up in shared lists without changing anything. The one route that reads the company's
 * database tells whether a project may still be worked on.
 */
import { projects } from '../data/customers.ts'
import { businessRules, isSwitchedOn, parameters, switches, whitelists } from '../data/settings.ts'
import { passes } from '../filters.ts'
import type { Service } from '../service.ts'

/** What a company has switched on and set for itself. */
export function settingsArea(rest: Service) {
  // Ids are positions in the filtered answer, counted from 1, so the same parameter can have
  // another id under another filter. They are no lasting keys.
  rest.get('/tenantParam/list', ({ input }) =>
    parameters
      .filter(({ type, paramCode }) => passes(type, input.type) && passes(paramCode, input.paramCode))
      .map((parameter, index) => ({ id: String(index + 1), status: 'ENABLE', ...parameter })),
  )
  rest.post('/tenantParam/getValue', ({ input }) => parameters.find(({ type }) => type === input.type))

  rest.get('/tenant/switch/config/list', () => switches)
  rest.get('/tenant/switch/config/getBySwitchType', ({ input }) =>
    switches.find(({ switchType }) => switchType === input.switchType),
  )
  rest.get('/tenant/switch/config/enabled', ({ input }) => isSwitchedOn(input.switchType))
  rest.post('/projectInfo/checkOperationPermission', ({ input, db }) => {
    const project = projects(db).find(({ id, customerId }) => id === input.projectId || customerId === input.customerId)
    // A customer without a project is allowed too; only a project with a completion status set
    // blocks the operation.
    const allowed = !project?.completionStatus
    return { allowed, message: allowed ? '' : '项目已完结，不能操作' }
  })

  rest.get('/sys/whitelist/exists', ({ input }) => whitelists.includes(input.type!))
  rest.get('/business/config/getByRuleType', ({ input }) =>
    businessRules.find(({ ruleType }) => ruleType === input.ruleType),
  )
}
