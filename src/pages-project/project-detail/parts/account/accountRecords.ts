/*
 * Maps the kinds of entry in a site's account to the title, the label of the total and the request
 * that fetches their records. An entry has either fines or payment requests, and its function
 * takes the same query whichever service it calls. Replies keep the shape of the API, so failures
 * reach the caller as they are.
 */
import { PASSED } from '@/api/approval'
import { apiReqfundPage, apiReqfundQueryListByUserType, type ReqfundRecord, type ReqfundStatus } from '@/api/reqfund'
import { apiViolationTicketSelectInfoPage, type PenaltyTicket } from '@/api/siteRecord'
import type { ApiResponse, PageResult } from '@/core/rest'

export interface AccountRecordQuery {
  customerId: string
  projectId: string
  constructionMode: string
}

type Fetch<Row> = (query: AccountRecordQuery) => Promise<ApiResponse<PageResult<Row>>>

interface AccountRecords {
  /** Of the page; the route's own where it is left out. */
  title?: string
  /** Says what the records come to. */
  total: string
  fines?: Fetch<PenaltyTicket>
  requests?: Fetch<ReqfundRecord>
}

/** More are not shown. */
const PAGE = { pageNo: 1, pageSize: 100 }
const MANAGER = 'PROJECT_MANAGER'
/**
 * Counts as a success without records, so it shows as an empty list and not as an error.
 */
const nothing = { status: true as const, data: {} }

/**
 * The construction mode decides whether only the fines of project managers are asked for; null
 * sets no such limit.
 */
const fines = (userTypeOf: (mode: string) => typeof MANAGER | null): AccountRecords => ({
  title: '罚单明细',
  total: '罚单金额',
  async fines({ projectId, customerId, constructionMode }) {
    // Without a site the server would list the fines of all.
    if (!projectId) return nothing
    const userType = userTypeOf(constructionMode)
    return apiViolationTicketSelectInfoPage({ projectId, customerId, auditStatusList: PASSED, userType, ...PAGE })
  },
})

/** All requests of a customer's site that have got so far. */
const paidFor = (total: string, states: ReqfundStatus[]): AccountRecords => ({
  total,
  async requests({ customerId }) {
    const query = { customerId, permission: true, auditStatusList: null, userType: null }
    const reply = await apiReqfundPage({ ...query, ...PAGE })
    if (!reply.status) return reply
    const records = reply.data?.records?.filter(({ auditStatus }) => auditStatus && states.includes(auditStatus))
    return { ...reply, data: { records } }
  },
})

/**
 * Partial, because a key may be unknown; whoever looks one up has to reckon with undefined.
 */
export const ACCOUNT_RECORDS: Partial<Record<string, AccountRecords>> = {
  jungongfadan: fines((mode) => (mode === 'construction_package' ? MANAGER : null)),
  fadan: fines(() => null),
  yiqingkuan: {
    title: '已请款明细',
    total: '项目经理-请款金额',
    // These come from a service of their own, narrowed to the project manager and including
    // requests still being audited.
    requests: ({ customerId }) =>
      apiReqfundQueryListByUserType({
        ...{ customerId, permission: true, userType: MANAGER, types: [1, 6, 4], userReqfundTypeList: [2] },
        auditStatusList: ['pay', 'todo_pay', 'auditing'],
        ...PAGE,
      }),
  },
  yidakuan: {
    title: '已打款明细',
    total: '项目经理-请款已打款金额',
    // Here the server itself picks the states, so nothing is sifted afterwards.
    requests: ({ customerId }) =>
      apiReqfundPage({
        ...{ customerId, permission: true, userType: MANAGER, auditStatusList: ['pay', 'todo_pay'] },
        ...PAGE,
      }),
  },
  rengong: paidFor('劳务款请款-已打款金额', ['pay']),
  zhucai: paidFor('主材款请款-已打款金额', ['todo_pay', 'pay']),
  fuliao: paidFor('辅料款请款-已打款金额', ['todo_pay', 'pay']),
}
