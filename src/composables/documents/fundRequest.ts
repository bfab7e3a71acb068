import type { CostScheme } from '@/api/contract'
import type { ProjectMember } from '@/api/project'
import type { Reqfund, ReqfundCostInfo, ReqfundDetail } from '@/api/reqfund'
import { getEnumDesc } from '@/core/format'
import type { KitOption } from '@/core/kit'
import { addAmounts } from '@/core/money'
import type { DocFields, FieldContext } from '../forms/docFields'
import type { ReqfundFacts } from './useReqfund'

/** A request for funds with every list, as forms hold it. */
export interface FundRequest extends Reqfund {
  type: string
  settlementType: string
  remark: string
  reqfundDetailList: ReqfundDetail[]
}

/** A scheme that prices labour and materials together, step by step. */
export const LADDER = 'price_add_package'
/** Prices each kind of work; like no value at all, it leaves the choice of the settlement type free. */
export const CONTROL_PRICE = 'control_price'

export const isWages = (type: string) => type === '1' || type === '6'
export const hasExpense = (type: string) => type === '2' || type === '3'
/** Requests of these types say how the workers are paid. */
export const hasSettlement = (type: string) => isWages(type) || type === '4'

/** The materials that a request of the type can be for. */
export const materialOf = (type: string) =>
  type === '4'
    ? ({ kind: 'assistCategory', name: '辅料' } as const)
    : type === '5'
      ? ({ kind: 'materialCategory', name: '主材' } as const)
      : undefined

export const blankLine = (): ReqfundDetail => ({
  num: 1,
  userId: '',
  userName: '',
  workerType: '',
  requestMoney: '',
  remark: '',
})

export const toFundRequest = (stored: Reqfund): FundRequest => ({
  ...stored,
  type: String(stored.type),
  settlementType: stored.settlementType ?? '',
  remark: stored.remark ?? '',
  attachmentList: stored.attachmentList ?? [],
  picAttachmentList: stored.picAttachmentList ?? [],
  reqfundDetailList: (stored.reqfundDetailList ?? []).map((line, index) => ({ ...line, num: index + 1 })),
})

/** Who gets the money, and nobody else's accounts with it. */
export const payeeOf = (
  userId: string,
  userName: string,
  {
    alipayNo = '',
    bankCardNumber = '',
    openingBank = '',
  }: Pick<ReqfundDetail, 'alipayNo' | 'bankCardNumber' | 'openingBank'>,
) => ({ userId, userName, alipayNo, bankCardNumber, openingBank })

/** The tasks are chosen once, on the first line, and stand on every one. */
export const withTasks = ({ type, reqfundDetailList }: FundRequest) =>
  reqfundDetailList.map((line) => ({
    ...line,
    workTaskIds: (isWages(type) && reqfundDetailList[0]!.workTaskIds) || undefined,
  }))

export const totalOf = ({ reqfundDetailList }: FundRequest) =>
  addAmounts(reqfundDetailList.map(({ requestMoney }) => requestMoney))

const LEARNT_ANEW = { workerTypeName: undefined, costMoney: undefined, historyMoney: undefined }

/** As the server gets it. */
export const toReqfund = (doc: FundRequest): Reqfund => ({
  ...doc,
  requestMoney: isWages(doc.type) ? totalOf(doc) : (doc.reqfundDetailList[0]?.requestMoney ?? ''),
  reqfundDetailList: withTasks(doc).map((line) => ({ ...line, ...LEARNT_ANEW })),
})

/** Who is mostly paid: whoever asks, or on his site the project manager. */
export function defaultPayee(type: string, members: ProjectMember[], ownId?: string): Partial<ReqfundDetail> {
  const manager = type === '3' && members.find(({ userType }) => userType === 'PROJECT_MANAGER')
  const payee = manager || members.find(({ userId }) => userId === ownId)
  return payee ? payeeOf(payee.userId, payee.userName, payee) : {}
}

/** How workers are paid where nobody says otherwise. */
export const usualSettlement = ({ constructionMode = '' }: Partial<CostScheme> = {}) =>
  ({ construction_package: 'mode_package', construction_own: 'mode_own' })[constructionMode] ?? ''

/** The options, and with them what has been chosen: it may be no longer among them. */
const withChosen = (options: KitOption<string>[], value?: string, label = value) =>
  value && !options.some((option) => option.value === value) ? [{ value, label: label! }, ...options] : options

/** What the cost control prices by itself: the kind of labour or material that the request is for. */
export const controlledWork = (
  { type, reqfundDetailList: [line] }: Pick<FundRequest, 'type' | 'reqfundDetailList'>,
  { packageMode }: Partial<CostScheme> = {},
  { personalizedConstruction }: ReqfundCostInfo = {},
  wageTypes: KitOption<string>[] = [],
) => {
  if (personalizedConstruction !== CONTROL_PRICE || packageMode === LADDER || !hasSettlement(type)) return ''
  const label = type === '4' ? line?.materialBaseDataName : getEnumDesc(wageTypes, line?.workerType, 'value', 'label')
  return label ?? ''
}

const accountsOf = ({ bankCardNumber, openingBank, alipayNo }: ReqfundDetail): DocFields<ReqfundDetail> => [
  { is: 'line', label: '银行卡卡号', value: bankCardNumber, copies: true },
  { is: 'line', label: '开户支行信息', value: openingBank, copies: true },
  { is: 'line', label: '支付宝账号', value: alipayNo, copies: true },
]

export function fundRequestFields(
  doc: FundRequest,
  { mode, readOnly, showsAccounts }: Pick<FieldContext, 'mode'> & { readOnly?: boolean; showsAccounts?: boolean },
  facts: ReqfundFacts,
): DocFields<FundRequest> {
  const { type } = doc
  const material = materialOf(type)
  const isApproved = mode === 'approve'

  const tasksOf = (line: ReqfundDetail): DocFields<ReqfundDetail>[number] =>
    facts.tasks.length && !(readOnly && line.workTaskNames)
      ? {
          is: 'several',
          label: '施工任务',
          key: 'workTaskIds',
          sheet: '选择施工任务',
          // What was chosen before may be no longer offered.
          placeholder: line.workTaskNames || (isApproved ? '请选择（非必填）' : '请选择'),
          options: facts.tasks,
        }
      : !!line.workTaskNames && { is: 'line', label: '施工任务', value: line.workTaskNames }

  const missing = (what: string, { num }: ReqfundDetail) => `请${what}${isWages(type) ? `（劳务工资${num}）` : ''}`

  const lineFields = (line: ReqfundDetail, index: number): DocFields<ReqfundDetail> => [
    isWages(type) && {
      is: 'choice',
      label: '工资类型',
      required: missing('选择工资类型', line),
      key: 'workerType',
      options: withChosen(facts.wageTypes, line.workerType, line.workerTypeName2 || line.workerTypeName),
    },
    isWages(type) && !index && tasksOf(line),
    !!material && {
      is: 'choice',
      label: `${material.name}类别`,
      required: `请选择${material.name}类型`,
      key: 'materialBaseDataId',
      options: withChosen(facts.categories, line.materialBaseDataId, line.materialBaseDataName),
    },
    {
      is: 'number',
      label: '请款金额',
      required: missing('输入金额', line),
      key: 'requestMoney',
      unit: '元',
      placeholder: '请输入',
      max: 10,
      hint: facts.hintOf(index),
      left: () => facts.onReqfundAmountBlur(line),
    },
    {
      is: 'pick',
      label: '打款对象',
      required: missing('选择打款对象', line),
      text: line.userName,
      code: line.userId,
      pick: () => facts.choosePayee(line),
    },
    ...(showsAccounts && line.userId ? accountsOf(line) : []),
  ]

  const kind: DocFields<FundRequest>[number] = {
    is: 'choice',
    label: '请款类型',
    required: true,
    key: 'type',
    options: facts.types,
    disabled: mode !== 'new',
  }
  const settlement: DocFields<FundRequest>[number] = hasSettlement(type) && {
    is: 'radio',
    label: '结算类型',
    required: true,
    key: 'settlementType',
    options: facts.settlementTypes,
    disabled: facts.isGuided && !!doc.settlementType,
  }
  const expense: DocFields<FundRequest>[number] = hasExpense(type) && {
    is: 'choice',
    label: '综合项目',
    key: 'schemeComprehensiveId',
    options: withChosen(facts.expenses, doc.schemeComprehensiveId, doc.schemeComprehensiveName),
    help: '综合项目数据来源于项目成控表。（该请款会用于项目利润表计算）',
  }
  return [
    ...(isApproved ? [kind, expense, settlement] : [settlement, kind, expense]),
    {
      is: 'list',
      key: 'reqfundDetailList',
      heading: doc.reqfundDetailList.length > 1 ? (_, index) => `劳务工资${index + 1}` : undefined,
      fields: lineFields,
      onEdit: facts.follow,
    },
    {
      is: 'text',
      label: '请款说明',
      key: 'remark',
      max: 1000,
      placeholder: isApproved ? '请输入请款说明' : '输入具体请款说明，财务审核通过后请等待出纳打款',
    },
    { is: 'files', label: '附件', key: 'attachmentList', accept: 'all', size: 30 },
    { is: 'files', label: '图片', key: 'picAttachmentList' },
  ]
}
