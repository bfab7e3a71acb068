import type { AuditType, NextActivityUser } from '../../src/api/approval.ts'
import type { Database } from '../database.ts'
import { customers } from './customers.ts'
import { auditTypeNames } from './enumerations.ts'
import type { PositionType } from './positions.ts'
import { companyOwner, staff } from './staff.ts'

/** Companies with fewer people approve nothing but money. */
const SMALL_COMPANY = 10
const MONEY: AuditType[] = ['CONTRACT', 'RECEIPT', 'REQ_FUND']
/** Kinds whose forms have a longer name. */
const OLD_FORMS: AuditType[] = ['PROJECT', 'PROJECT_MODIFY', 'CONTRACT', 'RECEIPT', 'QUOTATION']

/** Who decides documents of each kind, one after the other. */
const APPROVERS: Record<AuditType, PositionType[]> = {
  PROJECT: ['EngineeringDepartmentManager', 'SystemAdministrator'],
  RECEIPT: ['SystemAdministrator', 'Finance'],
  REQ_FUND: ['SystemAdministrator', 'Finance'],
  CONTRACT: ['StoreManager', 'SystemAdministrator'],
  QUOTATION_SUBMISSION_REVIEW: ['SystemAdministrator'],
  QUOTATION: ['CostControlOfficer', 'SystemAdministrator'],
  QUOTATION_CHANGE: ['CostControlOfficer', 'SystemAdministrator'],
  PROJECT_MODIFY: ['SystemAdministrator'],
  PROJECT_TASK_DELAY: ['SystemAdministrator'],
  PROJECT_MATERIAL: ['SystemAdministrator', 'Purchaser'],
  PROJECT_MATERIAL_EXCESS: ['CostControlOfficer', 'SystemAdministrator'],
  PROJECT_BROADCAST: ['SystemAdministrator'],
  PROJECT_INSPECTION: ['SystemAdministrator'],
  PURCHASE: ['SystemAdministrator', 'Finance'],
  STOP_WORK: ['SystemAdministrator'],
  PROJECT_CHECK: ['SystemAdministrator'],
  RECTIFICATION: ['SystemAdministrator'],
  SALE_ORDER: ['SystemAdministrator', 'Purchaser'],
  SALE_ORDER_EXCESS: ['CostControlOfficer', 'SystemAdministrator'],
  PICKING_ORDER_RETURN: ['SystemAdministrator'],
  SALE_ORDER_RETURN: ['SystemAdministrator'],
  COMPLETED: ['EngineeringDepartmentManager', 'SystemAdministrator'],
  PROJECT_MEMBER_REVIEW: ['SystemAdministrator'],
  OTHER_AUDIT: ['SystemAdministrator'],
}

/** Documents of these kinds need the customer's signature. */
const SIGNED: AuditType[] = ['PROJECT_MODIFY', 'RECTIFICATION', 'PROJECT_TASK_DELAY']

/** What employees may apply for, each in a way of its own. */
const APPLICATIONS = ['用章申请', '费用报销', '物品领用']

export const auditTypes = Object.keys(APPROVERS) as AuditType[]

export function formCodeOf(auditType: AuditType) {
  if (auditType === 'OTHER_AUDIT') return ''
  // Those who approve changes look at the margins.
  if (auditType === 'QUOTATION_CHANGE') return 'QUOTATION_CHANGE_FORM_FINANCE'
  return `${auditType}${OLD_FORMS.includes(auditType) ? '_AUDIT' : ''}_FORM_DEFAULT`
}

/** The ways in which documents of a kind can be approved; none for kinds that need no approval. */
export function processDefinitions(db: Database, auditType: AuditType) {
  const positions = APPROVERS[auditType]
  if (!positions || (staff(db).length < SMALL_COMPANY && !MONEY.includes(auditType))) return []
  const definition = (number: number, name: string, steps: PositionType[]) => ({
    steps,
    processDefinitionId: `${auditType}:${number}`,
    processTemplateId: `${auditType}-template`,
    processName: name,
    customerConfirmSignature: SIGNED.includes(auditType) ? 1 : 0,
    enableStatus: true,
  })
  if (auditType === 'OTHER_AUDIT') return APPLICATIONS.map((name, index) => definition(index + 1, name, positions))
  const label = auditTypeNames[auditType]
  const standard = definition(1, `${label}标准审批`, positions)
  return positions.length > 1 ? [standard, definition(2, `${label}加急审批`, ['SystemAdministrator'])] : [standard]
}

/** Whether the customer is to sign documents of a kind once they have passed. */
export const isSigned = (db: Database, auditType: AuditType) =>
  processDefinitions(db, auditType).some(({ customerConfirmSignature }) => customerConfirmSignature)

/** The people of a post, those of the customer's own store first; without any, whoever answers for the company. */
export function holders(db: Database, position: PositionType, customerId?: string) {
  const all = staff(db).filter((user) => user.position.type === position)
  const shopId = customers(db).find(({ id }) => id === customerId)?.shopId
  const own = all.filter((user) => user.department.id === shopId)
  return own.length ? own : all.length ? all : [companyOwner(db)]
}

/** The steps of a process with the approvers of each; null for a process that doesn't exist. */
export function processSteps(db: Database, definitionId: string, customerId?: string): NextActivityUser[] | null {
  const definitions = processDefinitions(db, definitionId.split(':')[0] as AuditType)
  const found = definitions.find(({ processDefinitionId }) => processDefinitionId === definitionId)
  if (!found) return null
  return found.steps.map((position, index) => ({
    nextActivityId: `step${index + 1}`,
    userList: holders(db, position, customerId).map(({ id, name }) => ({ id, name })),
  }))
}
