import { get, post } from './define'

export const apiCustomerCall = post('/customer/call')
export const apiCustomerLeadsCall = post('/customer/leads/call')
export const apiCallRecordInfo = get<unknown, { id: string }>('/call/record/info')
export const apiReCallSelectReCustomerCallReport = get('/re/call/selectReCustomerCallReport')
export const apiReCallSendReCustomerCall = post('/re/call/sendReCustomerCall')
