import { html } from 'hono/html'
import { contracts, SIGNED } from '../data/contracts.ts'
import { settle } from '../data/receipts.ts'
import type { Group } from '../database.ts'
import { Refusal, type Service } from '../service.ts'
import { answerPage } from '../webPage.ts'

/** The service knows contracts by ids of its own, whatever company they are from. */
function find({ databases }: Group, econtractId?: string) {
  for (const db of databases) {
    const contract = contracts(db).find(
      ({ customerContractElectronic }) => customerContractElectronic?.econtractId === econtractId,
    )
    if (econtractId && contract) return { db, contract }
  }
  throw new Refusal('合同不存在或已删除')
}

const addressOf = (path: string, request: Request) => new URL(`/bucket/${path}`, request.url).href

/** Stands for the service by which companies and their customers sign contracts. */
export function signingServiceArea(gateway: Service) {
  gateway.get('/crmecontract/econtract/detail', ({ input, db, request }) => {
    const { pdfAttachmentList = [] } = find(db.group, input.econtractId).contract.customerContractElectronic!
    const { path } = pdfAttachmentList.at(-1) ?? {}
    return { econtractId: input.econtractId, econtractPdfUrl: path && addressOf(path, request) }
  })

  gateway.open.get('/esign/:id', ({ input, db, request }) => {
    const { signStatus, signStatusName, customerContractElectronic } = find(db.group, input.id).contract
    const { path = '' } = customerContractElectronic!.pdfAttachmentList?.at(-1) ?? {}
    // Leaves no step behind in the history of the app that shows the page.
    const sign = html`<button onclick="fetch(location, { method: 'POST' }).then(() => location.reload())">
      确认签署
    </button>`
    const content = html`<iframe src="${addressOf(path, request)}" title="合同"></iframe>
      ${signStatus === 'wait_customer' ? sign : html`<p>合同${signStatusName}</p>`}`
    return answerPage('电子合同签署', content)
  })
  gateway.open.post<{ id: string }>('/esign/:id', ({ input, db: { group } }) => {
    const { db, contract } = find(group, input.id)
    if (contract.signStatus !== 'wait_customer') throw new Refusal(`合同${contract.signStatusName}`)
    Object.assign(contract, SIGNED)
    // What has been filed meanwhile holds by its approval.
    if (contract.contractChangeType || contract.auditStatus) return
    contract.auditStatus = 'auto_pass'
    settle(db, contract)
  })
}
