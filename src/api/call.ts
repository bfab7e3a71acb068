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
export const apiCallRecordInfo = get<unknown, { id: string }>('/call/record/info')
export const apiReCallSelectReCustomerCallReport = get('/re/call/selectReCustomerCallReport')
