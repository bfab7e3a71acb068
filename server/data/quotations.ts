import type { QuotationScheme } from '../../src/api/quotation.ts'
import { collection } from '../database.ts'
import { customers } from './customers.ts'

const DAY_MS = 86_400_000
/** Days from filing a customer to the quotation. */
const QUOTED_AFTER = 17
const PRICE_PER_SQUARE_METRE = 1580
/** Stages at which a customer has been given a quotation, besides those with a site. */
const QUOTED = ['n_baojia', 'n_hetongqianding', 'n_project_start']

export interface Quotation extends QuotationScheme {
  customerId: string
  totalAmount: number
  createTime: number
}

const sheet = (name: string, number: number) => ({
  name: `${name}.png`,
  suffix: '.png',
  path: `VELK/images/homes/home-${number}.png`,
})

/** What the customers have been offered. One is final once there is to be a contract; until then there are two to choose from. */
export const quotations = collection('quotations', (db) =>
  customers(db).flatMap(({ id: customerId, projectId, serviceNode, houseArea, createTime }): Quotation[] => {
    if (!projectId && !QUOTED.includes(serviceNode)) return []
    const isChosen = serviceNode !== 'n_baojia'
    const quotation = (number: number, schemeName: string, price: number): Quotation => ({
      id: `${customerId}${number}`,
      customerId,
      schemeName,
      totalAmount: Number(houseArea) * price,
      status: 'pass',
      isConfirmVersion: isChosen,
      comboAttachmentList: [sheet(schemeName, number)],
      createTime: createTime + QUOTED_AFTER * DAY_MS,
    })
    const offer = quotation(1, '整装预算报价', PRICE_PER_SQUARE_METRE)
    return isChosen ? [offer] : [offer, quotation(3, '整装升级报价', PRICE_PER_SQUARE_METRE + 420)]
  }),
)

/** The final offer, or else the latest. */
export const validQuotation = (offers: Quotation[]) =>
  offers.find(({ isConfirmVersion }) => isConfirmVersion) ?? offers.at(-1)
