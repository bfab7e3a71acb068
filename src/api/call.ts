import { get, post } from './define'

interface CallRequest {
  /** Whom to call: a customer, a lead or a household. */
  id: string
  /** The call line that is used. */
  bindId: string
}

interface PlacedCall {
  /** The company's call account is running low. */
  warningMessage?: string
}

const QUIET = { toast: false }

export const apiCustomerCall = post<PlacedCall | undefined, CallRequest>('/customer/call', QUIET)
export const apiCustomerLeadsCall = post<PlacedCall | undefined, CallRequest>('/customer/leads/call', QUIET)
export const apiReCallSendReCustomerCall = post<PlacedCall | undefined, CallRequest>(
  '/re/call/sendReCustomerCall',
  QUIET,
)
export const apiCallHoupuSeatCheckSmsCode = post<unknown, { mobileBindId: string; smsCode: string }>(
  '/call/houpu/seat/checkSmsCode',
  QUIET,
)
/** A call through the company's call system. */
export interface CallRecord {
  businessTypeName?: string
  creator?: string
  creatorAvatar?: string
  createTime?: number | string
  /** 1 when somebody answered, else 0. */
  callStatus: 0 | 1
  /** In seconds. */
  callDuration?: number
  /** Where the recording can be played; otherwise its object key leads there. */
  recordFileUrl?: string
  ossKey?: string
}

export const apiCallRecordList = get<CallRecord[] | undefined, { customerId: string }>('/call/record/list')
export const apiCallRecordInfo = get<unknown, { id: string }>('/call/record/info')
