import type { CostScheme } from '@/api/contract'
import type { ProjectMember } from '@/api/project'
import type { Reqfund, ReqfundCostInfo, ReqfundDetail } from '@/api/reqfund'
import { getEnumDesc } from '@/core/format'
import type { KitOption } from '@/core/kit'
import { addAmounts } from '@/core/money'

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

/** The trade of a line; a stored one has its name with it, also where the server doesn't list it. */
export const wageLabel = (
  { workerType, workerTypeName, workerTypeName2 }: ReqfundDetail,
  wageTypes: KitOption<string>[],
): string => getEnumDesc(wageTypes, workerType, 'value', 'label') || workerTypeName2 || workerTypeName || ''

/** What the cost control prices by itself: the kind of labour or material that the request is for. */
export const controlledWork = (
  { type, reqfundDetailList: [line] }: Pick<FundRequest, 'type' | 'reqfundDetailList'>,
  { packageMode }: Partial<CostScheme> = {},
  { personalizedConstruction }: ReqfundCostInfo = {},
  wageTypes: KitOption<string>[] = [],
) => {
  if (!line || personalizedConstruction !== CONTROL_PRICE || packageMode === LADDER || !hasSettlement(type)) return ''
  return type === '4' ? (line.materialBaseDataName ?? '') : wageLabel(line, wageTypes)
}
