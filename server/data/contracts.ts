import type { AuditType } from '../../src/api/approval.ts'
import type { CustomerContract } from '../../src/api/contract.ts'
import { amountOf } from '../../src/core/money.ts'
import { collection, type Database } from '../database.ts'
import { isAgreed } from '../processes.ts'
import { Random } from '../random.ts'
import { BUSY_SITE } from '../demo.ts'
import { processDefinitions } from './auditTypes.ts'
import { customers, firstGuideOf, hasReached, isLost, projects, type Customer } from './customers.ts'
import { WAITING, type Project } from './projects.ts'
import { quotations, validQuotation } from './quotations.ts'
import { receiptPlanConfig, withPlanAmounts } from './receiptPlans.ts'
import { organizations } from './signing.ts'
import { staff } from './staff.ts'

const DAY_MS = 86_400_000
/** Days from filing a customer to the contract. */
const SIGNED_AFTER = 33
/** Whoever has not signed online by then does so on paper. */
const ON_PAPER_AFTER = 30
/** So many days an approval may still be on its way. */
const APPROVAL_DAYS = 4
/** From signing until the home is handed over. */
const BUILDING_DAYS = 150
/** What contracts add to the days that a site needs. */
const SPARE_DAYS = 10
/** Customers at this stage are about to sign. */
const TO_SIGN = 'n_hetongqianding'
const FURNITURE_PER_SQUARE_METRE = 650
/** Pages of a contract that was signed on paper. */
const PAGES = 2

export interface Contract extends CustomerContract {
  customerId: string
  /** Missing until the customer has a site. */
  projectId?: string
  contractNo: string
  contractType: string
  dataType: NonNullable<CustomerContract['dataType']>
  contractDeliverDt?: number
  receivableAmount: number
  creatorId: string
  createTime: number
}

/** Furniture and changes are paid at once. */
export const isPlanned = ({ contractType, contractChangeType }: Contract) =>
  ['contract_package', 'contract_decoration'].includes(contractType) && !contractChangeType

/** What follows from the amounts: what the customer owes, and when. */
export function settleContract(contract: Contract) {
  const { contractChangeType, discountAmount, planList } = contract
  // Whoever leaves something out types how much it costs, not a negative amount.
  const changed = Math.abs(Number(contract.contractAmount))
  if (contractChangeType) contract.contractAmount = contractChangeType === 'reduce' ? -changed : changed
  contract.receivableAmount = amountOf(contract.contractAmount).minus(amountOf(discountAmount)).toNumber()
  contract.planList = isPlanned(contract) && planList ? withPlanAmounts({ ...contract, planList }) : undefined
  return contract
}

/** The pages as pictures, and all in one file. */
const scans = (contractId: string) => ({
  imageAttachmentList: Array.from({ length: PAGES }, (_, index) => ({
    id: `${contractId}1${index}`,
    name: `合同第${index + 1}页.png`,
    suffix: '.png',
    path: `VELK/images/contracts/page-${index + 1}.png`,
  })),
  attachmentList: [{ id: `${contractId}2`, name: '合同扫描件.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }],
})

/** As what contracts and their changes are approved. */
export const contractAuditType = ({ contractChangeType }: Pick<CustomerContract, 'contractChangeType'>): AuditType =>
  contractChangeType ? 'PROJECT_MODIFY' : 'CONTRACT'

/** A recent one is still being approved, or has come back, unless that is known; its process has its id. */
function approvalOf(db: Database, random: Random, { id, createTime, contractChangeType, auditStatus }: Contract) {
  if (auditStatus !== undefined) return {}
  if (!processDefinitions(db, contractAuditType({ contractChangeType })).length)
    return { auditStatus: 'auto_pass' as const }
  if (createTime < db.day(1 - APPROVAL_DAYS)) return { auditStatus: 'pass' as const }
  return { auditStatus: random.chance(0.75) ? ('auditing' as const) : ('nopass' as const), processInstanceId: id }
}

/** Of contracts that were made to be signed online, however they have been signed in the end. */
export const SIGNED = { signStatus: 'signed', signStatusName: '已签署' }

/** The customer has signed on the phone: nobody has to approve it any more. */
const signedOnline = (db: Database, { id: customerId, name, tel }: Customer) => ({
  auditStatus: 'auto_pass' as const,
  electronicContract: 1,
  ...SIGNED,
  signTypeDesc: '线上签署',
  docType: 'main',
  customerContractElectronic: {
    econtractId: `EC${customerId}80`,
    organizeId: organizations(db)[0]!.id,
    customerName: name,
    customerTel: tel,
    templateName: '家庭装修施工合同（标准版）',
    pdfAttachmentList: [{ id: `${customerId}83`, name: '电子合同.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }],
  },
  imageAttachmentList: [],
  attachmentList: [],
})

/** From now on it waits for the customer's signature. */
export function askToSign(contract: Contract): Contract {
  Object.assign(contract, { signStatus: 'wait_customer', signStatusName: '待客户签署', auditStatus: '' })
  contract.customerContractElectronic!.econtractId = `EC${contract.id}`
  return contract
}

type Terms = Partial<Contract> & Pick<Contract, 'contractType' | 'contractAmount'>

/** What was agreed with a customer: the contract, another for furniture, and for some of them later changes. */
function contractsFor(db: Database, random: Random, customer: Customer, isOnline = false): Contract[] {
  const { id: customerId, brandCategorys, houseArea } = customer
  const { id: creatorId, name: creator, ...creatorUser } = firstGuideOf(db, customer)
  const site = projects(db).find((project) => project.customerId === customerId)
  const signedAt = Math.min(customer.createTime + SIGNED_AFTER * DAY_MS, db.day(-1, 15))

  function write(number: number, { createTime = signedAt, ...terms }: Terms) {
    const id = `${customerId}8${number}`
    const contract: Contract = {
      id,
      customerId,
      projectId: site?.id,
      contractNo: `HT${customerId}${number}`,
      dataType: 'contract_common',
      receivableAmount: 0,
      contractDeliverDt: site
        ? site.planStartDt + (site.planDuration + SPARE_DAYS) * DAY_MS
        : new Date(signedAt).setHours(0, 0, 0, 0) + BUILDING_DAYS * DAY_MS,
      isCustomerView: true,
      ...scans(id),
      creator,
      creatorId,
      creatorUser: { avatar: creatorUser.avatar, position: creatorUser.position },
      createTime,
      ...terms,
    }
    return settleContract({ ...contract, ...approvalOf(db, random, contract) })
  }

  function change(number: number) {
    const isLess = random.chance(0.3)
    const amount = random.whole(8, 90) * 100 + 0.5
    const changed = write(number, {
      contractType: building.contractType,
      dataType: 'contract_change',
      contractChangeType: isLess ? 'reduce' : 'add',
      contractAmount: isLess ? -amount : amount,
      contractRemark: isLess ? '取消次卧吊顶及灯带。' : '客厅增加无主灯照明及配套线路。',
      createTime: new Random(`${customerId} ${number}`).atWork(
        Math.min(site!.planStartDt + number * 25 * DAY_MS, db.day(-1)),
      ),
    })
    if (!isAgreed(changed)) return changed
    const signature = { path: 'VELK/images/people/signature.png', createTime: changed.createTime }
    return { ...changed, startSignature: true, signaturePicture: random.chance(0.6) ? signature : undefined }
  }

  const quotation = validQuotation(quotations(db).filter((offer) => offer.customerId === customerId))!
  const { id: planGroupId, mode, planList } = random.pick(receiptPlanConfig(db).planGroupList!.slice(0, 2))
  const isWaiting = customer.serviceNode === TO_SIGN
  const building = write(0, {
    contractType: brandCategorys ? 'contract_decoration' : 'contract_package',
    contractAmount: quotation.totalAmount,
    discountAmount: random.chance(0.4) ? random.whole(1, 8) * 1000 : 0,
    contractRemark: random.chance(0.5) ? '赠送全屋开荒保洁一次、智能门锁一把。' : '',
    planGroupId,
    mode,
    planList,
    // Nobody gets further without a contract that holds.
    ...(isOnline ? signedOnline(db, customer) : !isWaiting && { auditStatus: 'pass' }),
  })
  if (isWaiting) return [building]
  const furniture = brandCategorys && {
    contractType: 'contract_custom',
    contractAmount: Number(houseArea) * FURNITURE_PER_SQUARE_METRE,
    contractBrandCategorys: brandCategorys,
  }
  const hasChanges = site?.id === BUSY_SITE || (site && site.constructionStatus !== WAITING && random.chance(0.5))
  const changes = hasChanges ? random.whole(1, 2) : 0
  return [
    building,
    ...(furniture ? [write(9, furniture)] : []),
    ...Array.from({ length: changes }, (_, index) => change(index + 1)),
  ]
}

/**
 * Whether the customer owes it, or will as soon as it has been approved; changes count once they hold. What is to be
 * signed online has no state before that, unless it has been filed like one on paper.
 */
export const isOwed = ({ dataType, auditStatus }: CustomerContract) =>
  isAgreed({ auditStatus }) || (auditStatus === 'auditing' && dataType !== 'contract_change')

/** What was agreed with the customers. Some contracts still wait for the company's approval, or the customer's signature. */
export const contracts = collection('contracts', (db, random) =>
  customers(db).flatMap((customer, index) => {
    const { projectId, tel } = customer
    if (isLost(customer) || !hasReached(customer, TO_SIGN)) return []
    if (customer.serviceNode !== TO_SIGN) return contractsFor(db, random, customer, !projectId && index % 3 === 1)
    // A colleague has been asked to sign for a home of their own.
    if (staff(db).some(({ phone }) => phone === tel)) return contractsFor(db, random, customer, true).map(askToSign)
    if (customer.createTime < db.day(-ON_PAPER_AFTER)) return contractsFor(db, random, customer)
    return random.chance(0.3) ? contractsFor(db, random, customer, true).map(askToSign) : []
  }),
)

/** How the costs of a site can be controlled, by who builds it. */
const PACKAGE_MODES = ['price_add_package', 'project_item_package', 'combo_quotation_package']
const OWN_MODES = ['project_item_own', 'combo_quotation_own']

const schemeFor = (random: Random, { id, customerId, constructionMode }: Project) => ({
  id: `${id}90`,
  customerId,
  constructionMode,
  packageMode: random.pick(constructionMode === 'construction_own' ? OWN_MODES : PACKAGE_MODES),
  controlMethod: 1,
  isNewCost: true,
  status: 'complete',
  /** The console has stored its sheets as pictures. */
  isStored: random.chance(0.8),
  /** The company leaves no choice of how its workers are paid. */
  isGuidance: random.chance(0.2),
})

/** Of the sites that the company begins with most are under cost control, once work on them has begun. */
export const costSchemes = collection('costSchemes', (db, random) =>
  projects(db)
    .filter(({ constructionStatus }) => constructionStatus !== WAITING && random.chance(0.75))
    .map((site) => schemeFor(random, site)),
)

/** Puts a site under cost control, as every one is that is launched. */
export const controlCosts = (db: Database, site: Project) =>
  costSchemes(db).push({ ...schemeFor(new Random(site.id), site), isStored: false })
