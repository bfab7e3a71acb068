import { attempts } from '@/core/attempts'
import { envConfig } from '@/core/config'
import { gatewayGet } from '@/core/gateway'
import { withoutNulls } from '@/core/reply'
import { restClient, type ApiResponse, type PageResult } from '@/core/rest'
import { uploadFile } from '@/platform/http'
import type { LocalFile } from '@/platform/media'
import { post, read } from './define'

export const apiCustomerContractDelete = post<unknown, { id: string }>('/customer/contract/delete')
export const apiCustomerContractCancelEsign = post<unknown, { contractId: string }>(
  '/customer/contract/cancelEsign?contractId={contractId}',
)

export const apiCrmecontractEcontractDetail = (econtractId: string) =>
  gatewayGet<{ econtractPdfUrl?: string }>('/crmecontract/econtract/detail', { econtractId })

/** Has a supplement signed by those who have signed the contract. */
export async function apiCustomerContractSupplementEsign(contractId: string, file: LocalFile): Promise<ApiResponse> {
  const { sessionToken } = restClient
  const { onceHeader } = envConfig
  const url = `${envConfig.baseUrl}/customer/contract/supplementEsign?contractId=${encodeURIComponent(contractId)}`
  const key = attempts().keyOf(`${url} ${file.path}`)
  const headers = { ...(sessionToken && { Authorization: sessionToken }), ...(onceHeader && { [onceHeader]: key }) }
  try {
    const { data } = await uploadFile({ url, headers, fields: {}, file })
    return withoutNulls(JSON.parse(String(data)) as ApiResponse)
  } catch (failure) {
    attempts().missAnswer(key)
    throw failure
  }
}

/** A contract as its customer finds it. */
export interface ContractToSign {
  econtractId?: string
  contractId?: string
  contractNo?: string
  contractTypeDesc?: string
  signStatus?: string
  signStatusName?: string
  customerName?: string
  customerTel?: string
  econtractDetail?: { econtractSignUrl?: string }
}

type ContractsToSign = (PageResult<ContractToSign> & { list?: ContractToSign[] }) | ContractToSign[]

export const apiCustomerContractCustomerDetailpage = read<
  ContractsToSign,
  { customerTel: string; pageNo: number; pageSize: number }
>('/customer/contract/customerDetailpage')
