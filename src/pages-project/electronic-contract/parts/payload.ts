/*
 * Turns a contract as the wizard holds it into the request that stores it, and reads the id from
 * the server's answer. The instalments go out twice, as records in `planList` and as printed text
 * inside `jsonContent`, both made from the same rows so that they agree.
 */
import type { ContractTemplate, ElectronicContractPayload, StoredContract } from '@/api/electronicContract'
import {
  buildJsonContent,
  customerIn,
  planNumText,
  type ContractAmounts,
  type ContractCustomer,
  type ContractValues,
  type CountedPlanRow,
} from './contractValues'

/** All that a contract consists of. */
export interface WrittenContract {
  id: string
  customer: ContractCustomer
  template: ContractTemplate
  sealId: string
  /**
   * The three amounts are sure to be there as numbers; other values may be missing.
   */
  values: ContractValues & ContractAmounts
  planRows: CountedPlanRow[]
}

/**
 * `index` counts from 0 and the server's number from 1: a row with index 0 and no name goes out as
 * planNum 1 with the text '第1次付款'.
 */
const planEntryOf = (row: CountedPlanRow) => ({
  planNum: row.index + 1,
  planNumName: row.planNumName,
  planNumText: planNumText(row),
  receiptNode: row.receiptNode,
  receiptRatio: row.receiptRatio,
  receiptRatioType: row.receiptRatioType,
  planAmount: row.amount,
})

/** As the server takes a contract that is signed online: a draft until it is submitted. */
export function buildPayload(contract: WrittenContract, draft: 0 | 1): ElectronicContractPayload {
  const { id, customer, template, sealId, values, planRows } = contract
  const { contractAmount, discountAmount, receivableAmount } = values
  const { pdfAttachments = [], picAttachments = [] } = template
  // The id belongs inside `customerContract`, while name, phone and address are spread beside it.
  const { customerId, ...party } = customerIn(values, customer)
  return {
    customerContract: {
      id,
      customerId,
      contractType: template.contractType || 'contract_decoration',
      contractAmount,
      discountAmount,
      receivableAmount,
      electronicContract: 1,
      draft,
      planGroupId: template.planGroupId ?? '',
      mode: template.mode ?? '',
      planList: planRows.map(planEntryOf),
    },
    elecContractTemplateId: template.id,
    sealId,
    ...party,
    picAttachmentList: (pdfAttachments.length ? pdfAttachments : picAttachments).map(
      ({ path, name, size, suffix }) => ({
        path,
        name,
        size,
        suffix,
      }),
    ),
    jsonContent: buildJsonContent(template, values, planRows),
    onlineSign: true,
    pdfAttachments: template.pdfAttachments,
  }
}

export function storedId({ data, id }: StoredContract) {
  // The id may come inside a record, as the data itself or next to it. The first string or number
  // that isn't empty or 0 wins: data { id: 0, contractId: '7' } gives '7', and nothing usable
  // gives ''.
  const named: unknown[] = data && typeof data === 'object' ? [data.id, data.contractId, id] : [data, id]
  return String(named.find((value) => value && ['string', 'number'].includes(typeof value)) ?? '')
}
