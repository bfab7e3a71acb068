import { askToSign, contracts, type Contract } from '../data/contracts.ts'
import { customers, refuseLost } from '../data/customers.ts'
import { dictionaries } from '../data/dictionaries.ts'
import { authorOf } from '../documents.ts'
import { CANCELLED, voidContract } from '../documents/contracts.ts'
import { contractIn, findOnline } from './electronicContracts.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

const typeNameOf = ({ contractType }: Contract) =>
  dictionaries.root_erp_customer_contract_type!.find(({ value }) => value === contractType)?.label

/** What becomes of contracts that were made to be signed online. */
export function contractSigningArea(rest: Service) {
  rest.post<{ id: string }>('/customer/contract/delete', ({ input, db }) => {
    const contract = findOnline(db, input.id)
    if (!contract.draft) throw new Refusal('合同已提交，不能删除')
    contracts(db).splice(contracts(db).indexOf(contract), 1)
  })
  rest.post('/customer/contract/cancelEsign', ({ request, db }) => {
    const contract = findOnline(db, contractIn(request))
    const { signStatus, signStatusName } = contract
    if (signStatus && signStatus !== 'wait_customer') throw new Refusal(`合同${signStatusName}，不能取消`)
    voidContract(db, contract, CANCELLED)
  })

  rest.post<{ file?: File }>('/customer/contract/supplementEsign', async ({ input, request, db, user }) => {
    const main = findOnline(db, contractIn(request))
    const { file } = input
    if (!(file instanceof File)) throw new Refusal('请上传补充协议文件')
    refuseLost(db, main.customerId, '签合同')
    if (main.signStatus !== 'signed') throw new Refusal('原合同签署完成后才能发起补充协议')
    const id = db.newId()
    const path = `VELK/contracts/${id}.pdf`
    db.group.files.set(path, { type: 'application/pdf', bytes: new Uint8Array(await file.arrayBuffer()) })
    const supplement: Contract = {
      ...main,
      ...authorOf(user),
      ...{ id, contractNo: `BCXY${id}`, mainContractNo: main.contractNo, createTime: Date.now() },
      ...{ dataType: 'contract_change', imageAttachmentList: [], attachmentList: [] },
      ...{ contractChangeType: 'add', contractAmount: 0, discountAmount: 0, receivableAmount: 0, planList: undefined },
      customerContractElectronic: {
        ...main.customerContractElectronic,
        templateName: file.name.replace(/\.pdf$/i, ''),
        pdfAttachmentList: [{ id: db.newId(), name: file.name, suffix: '.pdf', path }],
      },
    }
    askToSign(supplement)
    contracts(db).push(supplement)
  })

  rest.post<{ customerTel: string; pageNo: number; pageSize: number }>(
    '/customer/contract/customerDetailpage',
    ({ input, db, request }) => {
      const own = customers(db).filter(({ tel }) => tel === input.customerTel)
      const rows = contracts(db).flatMap((contract) => {
        const { id, customerId, draft, electronicContract, contractNo, signStatus, signStatusName } = contract
        const customer = own.find((entry) => entry.id === customerId)
        if (!customer || !electronicContract || draft) return []
        const { econtractId } = contract.customerContractElectronic ?? {}
        const econtractSignUrl = econtractId && new URL(`/gateway/esign/${econtractId}`, request.url).href
        return {
          ...{ contractId: id, econtractId, contractNo, signStatus, signStatusName },
          contractTypeDesc: typeNameOf(contract),
          customerName: customer.name,
          customerTel: customer.tel,
          econtractDetail: { econtractSignUrl },
        }
      })
      return pageOf(rows, input)
    },
  )
}
