/*
 * Builds what online signing needs from the company's own data: the organisations that can sign,
 * their seals and the contract templates. Organisations come first, because the templates refer to
 * them by id and give the first one a special place. A template's form is a flat list of fields
 * made by small helpers and serialised to JSON, framed by the fields of the parties and of the
 * seals. Payment plans are taken from the receipt plan configuration. Nothing is stored here, so
 * each call builds fresh objects.
 */
import type { EsignOrganization } from '../../src/api/contract.ts'
import type { ContractTemplate, ContractTemplateField } from '../../src/api/electronicContract.ts'
import type { Database } from '../database.ts'
import { receiptPlanConfig } from './receiptPlans.ts'
import { companyOwner } from './staff.ts'

/** Companies with fewer customers have no branches. */
const FEW_CUSTOMERS = 50

/** Who can sign contracts for the company: itself and its branches, one of which the signing service has not checked yet. */
export function organizations(db: Database): Omit<EsignOrganization, 'rawId'>[] {
  const { company } = db
  const owner = companyOwner(db)
  // The head office must stay first: small companies keep only this entry, and contractTemplates
  // takes the first id as the head.
  const offices = [
    { name: company.corpName, creditCode: '91330108MA2GK7QX3C', isChecked: true },
    { name: `${company.corpName}西湖分公司`, creditCode: '91330106MA2HX3T49K', isChecked: true },
    { name: `${company.corpName}萧山分公司`, creditCode: '91330109MA2J8W6R1P', isChecked: false },
  ]
  // A company with 49 customers gets the head office alone, one with 50 gets all three. The index
  // goes into the ids and the creation day, which gives days -320, -230 and -140. An unchecked
  // office has no authorizedOrganizeId, so there is no id to ask for its seals with.
  return (company.customers < FEW_CUSTOMERS ? offices.slice(0, 1) : offices).map(
    ({ name, creditCode, isChecked }, index) => ({
      id: `${company.id}81${index}`,
      orgId: `org${company.id}${index}`,
      name,
      creditCode,
      legalPerson: owner.name,
      agentName: owner.name,
      agentMobile: owner.phone,
      psnAuthorized: isChecked,
      orgAuthorized: isChecked,
      authorizedOrganizeId: isChecked ? `${company.id}82${index}` : undefined,
      createTime: db.day(-320 + index * 90, 10),
    }),
  )
}

/** The seals of an organisation, by the id under which it was authorised. */
export const sealsOf = (authorizedOrganizeId: string) =>
  ['合同专用章', '公章', '财务专用章'].map((sealName, index) => ({
    sealId: `${authorizedOrganizeId}${index}`,
    sealName,
    sealType: 'ORG',
    sealUrl: 'VELK/images/company/seal.png',
    authStatus: sealName === '财务专用章' ? 'UNAUTH' : 'AUTHORIZED',
  }))

/**
 * The rest is spread last, so a caller can replace the default type 'text' as well as add a format
 * or a flag.
 */
const place = (group1: string, label: string, code: string, rest: Partial<ContractTemplateField> = {}) => ({
  ...{ group1, label, code, type: 'text' },
  ...rest,
})
/**
 * One date fills three fields with the same code; only the format tells year, month and day apart.
 */
const day = (group1: string, label: string, code: string) =>
  ['year', 'month', 'day'].map((format) => place(group1, label, code, { type: 'date', format, required: true }))
/**
 * Gives the same amount twice under one code, once for the format 'number' and once for 'capital'.
 */
const money = (label: string, code: string) =>
  ['number', 'capital'].map((format) => place('收款计划', label, code, { type: 'money', format }))

const PARTIES = [
  place('客户信息', '客户姓名', 'customerName', { required: true }),
  place('客户信息', '联系电话', 'customerTel', { required: true }),
  place('客户信息', '身份证号', 'customerIdCard', { required: true, placeholder: '请输入客户身份证号' }),
  place('客户信息', '项目地址', 'projectAddress', { required: true }),
  place('公司信息', '公司名称', 'corpName', { disabled: true }),
  place('公司信息', '法定代表人', 'legalPersonName', { disabled: true }),
  place('公司信息', '联系电话', 'corpTel'),
]
const SEALS = [place('签章位置', '甲方签章', 'sealA'), place('签章位置', '客户签字', 'sealB')]

/**
 * Lays out a table of four columns, a field for each cell. All share the code planList, so the
 * format names the cell: three rows give twelve fields, from planNum-0 to receiptNode-2.
 */
const planPlaces = (rows: number) =>
  Array.from({ length: rows }, (_, row) =>
    ['planNum', 'receiptRatio', 'planAmount', 'receiptNode'].map((key) =>
      place('收款计划', '收款计划', 'planList', { format: `${key}-${row}` }),
    ),
  ).flat()

/** The contracts that the company has prepared for signing online; each organisation may use some of them. */
export function contractTemplates(db: Database): (ContractTemplate & { organizeIds: string[] })[] {
  // Without branches the rest is empty, and all three templates then belong to the head office
  // alone.
  const [head, ...branches] = organizations(db).map(({ id }) => id)
  // Plans are taken by position, the first and the third of the group list, so reordering that
  // configuration changes which plan a template carries.
  const [byNodes, , decreasing] = receiptPlanConfig(db).planGroupList!
  const work = [
    place('工程信息', '建筑面积（㎡）', 'houseArea', { required: true }),
    ...day('工程信息', '开工日期', 'planStartDate'),
    place('工程信息', '工期（天）', 'planDuration', { required: true }),
  ]
  // Called without a plan it uses the first one. The default also steps in when the argument is
  // undefined, as it would be if the configuration had no third plan.
  const paid = (plan = byNodes!) => ({ planGroupId: plan.id, mode: plan.mode, planList: plan.planList })
  // The id and code end in the number, which must therefore differ between templates. The order of
  // the fields in the JSON is parties, own fields, seals.
  const template = (number: number, fields: ContractTemplateField[], rest: Omit<ContractTemplate, 'id'>) => ({
    id: `${db.company.id}84${number}`,
    code: `HTMB-00${number}`,
    jsonContent: JSON.stringify([...PARTIES, ...fields, ...SEALS]),
    pdfAttachments: [{ name: `${rest.name}.pdf`, suffix: '.pdf', path: 'VELK/files/sample.pdf' }],
    ...rest,
  })
  // The row counts given to planPlaces are written by hand and not derived from planList, so a
  // change to a plan's instalments needs a look here. The furniture contract carries no payment
  // plan.
  return [
    {
      organizeIds: [head!, ...branches],
      ...template(1, [...work, ...money('合同总金额', 'contractAmount'), ...planPlaces(3)], {
        name: '家庭装修施工合同（标准版）',
        contractType: 'contract_decoration',
        remark: '适用于半包、全包施工，按节点分三期收款',
        customFieldCount: 2,
        ...paid(),
      }),
    },
    {
      organizeIds: [head!],
      ...template(2, [...work, ...money('合同总金额', 'contractAmount'), ...planPlaces(4)], {
        name: '整装工程合同',
        contractType: 'contract_package',
        remark: '施工、主材、定制一价全包',
        ...paid(decreasing),
      }),
    },
    {
      organizeIds: [head!, ...branches],
      ...template(3, [...day('交付信息', '交货日期', 'deliveryDate'), ...money('合同总金额', 'contractAmount')], {
        name: '定制家具买卖合同',
        contractType: 'contract_custom',
        remark: '橱柜、衣柜、木门等定制产品',
      }),
    },
  ]
}
