/*
 * Takes an online contract from draft to signature. The save, update and preview routes go through
 * store, which checks the input, finds or begins the contract and fills it in; print then turns it
 * into a PDF in the group's files. startEsign comes last and wants a contract that is no longer a
 * draft. The contract object in the database is changed in place along the way, so later steps see
 * what earlier ones wrote.
 */
import type { ContractTemplateField, ElectronicContractPayload } from '../../src/api/electronicContract.ts'
import { askToSign, contracts, settleContract, type Contract } from '../data/contracts.ts'
import { projects, refuseLost } from '../data/customers.ts'
import { contractTemplates, organizations, sealsOf } from '../data/signing.ts'
import type { Staff } from '../data/staff.ts'
import type { Database } from '../database.ts'
import { authorOf } from '../documents.ts'
import { drawPdf } from '../papers.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Call, type Service } from '../service.ts'

/**
 * A contract that exists but isn't electronic is refused just like a missing one, as is a call
 * without an id.
 */
export function findOnline(db: Database, id?: string | null) {
  const contract = contracts(db).find((entry) => entry.id === id && entry.electronicContract)
  if (!contract) throw new Refusal('合同不存在或已删除')
  return contract
}

/**
 * Reads the id from the query string, as startEsign gets it there and not in the body.
 */
export const contractIn = (request: Request) => new URL(request.url).searchParams.get('contractId')

/**
 * The client sends just the seal; the organization that signs is the one holding it.
 */
const signerOf = (db: Database, sealId: string) =>
  organizations(db).find(({ authorizedOrganizeId = '' }) =>
    sealsOf(authorizedOrganizeId).some((seal) => seal.sealId === sealId),
  )

/**
 * The contract is stored at once with blank values, which store then fills in. An id of 57 gives
 * the number DZHT57, and a customer without a project leaves projectId undefined.
 */
function begin(db: Database, user: Staff, customerId = ''): Contract {
  const id = db.newId()
  const contract: Contract = {
    id,
    customerId,
    projectId: projects(db).find((site) => site.customerId === customerId)?.id,
    contractNo: `DZHT${id}`,
    contractType: '',
    contractAmount: 0,
    receivableAmount: 0,
    dataType: 'contract_common',
    docType: 'main',
    electronicContract: 1,
    signTypeDesc: '线上签署',
    isCustomerView: true,
    auditStatus: '',
    createTime: Date.now(),
    ...authorOf(user),
  }
  contracts(db).push(contract)
  return contract
}

/** There is one of a type, also where two colleagues have begun theirs at the same time. */
function refuseSecond(db: Database, { id, customerId, contractType }: ElectronicContractPayload['customerContract']) {
  // The contract's own id is left out so that it doesn't block itself. An entry without a
  // signStatus blocks nothing, so several drafts of one type may stand side by side.
  const isLive = (entry: Contract) =>
    entry.id !== id && entry.customerId === customerId && ['wait_customer', 'signed'].includes(entry.signStatus ?? '')
  if (contracts(db).some((entry) => isLive(entry) && entry.contractType === contractType))
    throw new Refusal('当前客户已有同类型的电子合同，不可重复创建')
}

/** When the home or its furniture is to be handed over, by the values that the contract prints. */
function handoverIn(jsonContent: string) {
  const places = JSON.parse(jsonContent) as ContractTemplateField[]
  // They are typed as texts, such as "90天".
  const numberAt = (code: string, format?: string) =>
    parseFloat(String(places.find((place) => place.code === code && place.format === format)?.value))
  // Date counts months from 0, hence the 1 taken off. If a part is missing, parseFloat gives NaN,
  // and so does the whole date.
  const dayAt = (code: string, daysLater = 0) =>
    new Date(numberAt(code, 'year'), numberAt(code, 'month') - 1, numberAt(code, 'day') + daysLater).getTime()
  // NaN is falsy, so a missing delivery date falls through to start plus duration, and if that
  // fails too, to undefined. The start day counts as the first: from 1 March, "90天" adds 89 days
  // and ends on 29 May.
  return dayAt('deliveryDate') || dayAt('planStartDate', numberAt('planDuration') - 1) || undefined
}

function store({ input, db, user }: Call<ElectronicContractPayload>) {
  const { customerContract, sealId, jsonContent, customerName, customerTel, elecContractTemplateId } = input
  const template = contractTemplates(db).find(({ id }) => id === elecContractTemplateId)
  const signer = signerOf(db, sealId)
  // One condition covers both lookups; the message names the template first if that is what is
  // missing.
  if (!template || !signer) throw new Refusal(template ? '印章不存在或未授权' : '合同模板不存在或已停用')
  const {
    id,
    customerId,
    contractType = '',
    contractAmount,
    discountAmount,
    draft,
    mode,
    planGroupId,
  } = customerContract
  refuseLost(db, customerId, '签合同')
  // Drafts may share a type with a live contract; the check waits until one is submitted.
  if (!draft) refuseSecond(db, customerContract)
  // A new contract is begun after the checks above, so that their refusals leave no blank contract
  // behind.
  const contract = id ? findOnline(db, id) : begin(db, user, customerId)
  // A phone that has missed the answer submits the contract once more.
  if (contract.signStatus || contract.auditStatus || (contract.draft === 0 && draft))
    throw new Refusal('合同已提交，不能再修改')
  // Draft contracts get no handover date, as their values may still be incomplete. The earlier
  // electronic part is spread first, which keeps its attachment list until print replaces it.
  Object.assign(contract, {
    ...{ contractType, contractAmount, discountAmount, draft, mode, planGroupId },
    planList: customerContract.planList,
    projectAddress: input.projectAddress,
    contractDeliverDt: draft ? undefined : handoverIn(jsonContent),
    customerContractElectronic: {
      ...contract.customerContractElectronic,
      ...{ elecContractTemplateId, sealId, jsonContent, customerName, customerTel },
      templateName: template.name,
      organizeId: signer.id,
      organizeName: signer.name,
    },
  })
  return settleContract(contract)
}

/** What stands in the contract: a line for each value, however many places print it. */
function linesOf({ contractNo, customerContractElectronic, planList }: Contract) {
  // Needs the electronic part that store fills in.
  const { templateName = '', jsonContent = '[]', organizeName } = customerContractElectronic!
  const places = JSON.parse(jsonContent) as ContractTemplateField[]
  // A Map keeps the order of first insertion, so a value stays where its first place stood in the
  // template.
  const values = new Map<string, string>()
  for (const { code, type, label, value } of places.filter(({ code, value }) => code !== 'planList' && value)) {
    const before = values.get(code!)
    // Parts of a date are joined by hyphens, other repeats go in brackets: 金额 with 100 and then 壹佰
    // becomes 金额：100（壹佰）. On the first place there is nothing before, and the labelled line is
    // used.
    const joined = before && (type === 'date' ? `${before}-${value}` : `${before}（${value}）`)
    values.set(code!, joined ?? `${label}：${value}`)
  }
  const instalments = (planList ?? []).map(
    ({ planNumName, planAmount, receiptNode }) => `${planNumName}：${planAmount} 元，${receiptNode}`,
  )
  return [templateName, `合同编号：${contractNo}`, `甲方：${organizeName}`, '', ...values.values(), '', ...instalments]
}

function print(db: Database, contract: Contract) {
  const { customerContractElectronic: electronic } = contract
  const name = `${electronic!.templateName}.pdf`
  // The fresh id gives each print a path of its own, so a reprint doesn't overwrite the earlier
  // file. The contract's attachment list then points to the latest one.
  const path = `VELK/contracts/${contract.id}-${db.newId()}.pdf`
  db.group.files.set(path, drawPdf(linesOf(contract)))
  electronic!.pdfAttachmentList = [{ id: db.newId(), name, suffix: '.pdf', path }]
  return { name, path }
}

/** Contracts that are made from a template and signed online. */
export function electronicContractArea(rest: Service) {
  rest.post<{ organizeIdList?: string[]; pageNo: number; pageSize: number }>(
    '/contract/template/page',
    ({ input, db }) => {
      // Without a list of organizations the templates aren't narrowed down, but an empty list
      // matches none.
      const { organizeIdList: wanted } = input
      return pageOf(
        contractTemplates(db).filter(({ organizeIds }) => !wanted || organizeIds.some((id) => wanted.includes(id))),
        input,
      )
    },
  )
  rest.get('/contract/template/info', ({ input, db }) =>
    findIn(contractTemplates(db), input.id, '合同模板不存在或已停用'),
  )

  // Both paths share one handler, because store tells a new contract from a known one by its id.
  for (const path of ['/contract/electronic/save', '/contract/electronic/update']) {
    rest.post<ElectronicContractPayload>(path, (call) => {
      const contract = store(call)
      // The customer signs what was submitted, also where a colleague has printed the same draft otherwise meanwhile.
      if (!contract.draft) print(call.db, contract)
      return contract.id
    })
  }
  // Previewing saves as well. The answer carries the contract's id, so that the client can go on
  // with the same contract instead of beginning a second one.
  rest.post<ElectronicContractPayload>('/contract/electronic/previewPdf', (call) => {
    const contract = store(call)
    const { name, path } = print(call.db, contract)
    // Resolved against the request's own URL, which gives an absolute address on the host that was
    // called.
    return { contractId: contract.id, pdfName: name, pdfUrl: new URL(`/bucket/${path}`, call.request.url).href }
  })
  rest.get('/contract/electronic/regeneratePDF', ({ input, db }) => void print(db, findOnline(db, input.contractId)))
  rest.get('/contract/electronic/info', ({ input, db }) => findOnline(db, input.contractId).customerContractElectronic)

  rest.post('/customer/contract/startEsign', ({ request, db }) => {
    const contract = findOnline(db, contractIn(request))
    const { customerId, draft, signStatus, signStatusName } = contract
    refuseLost(db, customerId, '签合同')
    if (draft) throw new Refusal('请先提交合同')
    // Asking again while the customer's signature is pending changes nothing and succeeds. A
    // contract in another signing state is refused with that state's name.
    if (!signStatus) askToSign(contract)
    else if (signStatus !== 'wait_customer') throw new Refusal(`合同${signStatusName}`)
  })
}
