import type { QuotationScheme } from '../../src/api/quotation.ts'
import { collection } from '../database.ts'
import { customers, hasReached, type Customer } from './customers.ts'

const DAY_MS = 86_400_000
/** Days from filing a customer to the quotation. */
const QUOTED_AFTER = 17
const PRICE_PER_SQUARE_METRE = 1580

interface Quotation extends QuotationScheme {
  customerId: string
  totalAmount: number
  createTime: number
}

const NAME = '整装预算报价'
const sheet = { name: `${NAME}.png`, suffix: '.png', path: 'VELK/images/homes/home-1.png' }

/** What customers are offered first. */
export const firstOffer = ({ id: customerId, houseArea, createTime }: Customer): Quotation => ({
  id: `${customerId}1`,
  customerId,
  schemeName: NAME,
  totalAmount: Number(houseArea) * PRICE_PER_SQUARE_METRE,
  status: 'pass',
  isConfirmVersion: true,
  comboAttachmentList: [sheet],
  createTime: createTime + QUOTED_AFTER * DAY_MS,
})

/** The offers that have been approved. With the first there is to be a contract, so it is final. */
export const quotations = collection('quotations', (db) =>
  customers(db)
    .filter((customer) => hasReached(customer, 'n_hetongqianding'))
    .map(firstOffer),
)

/** The final offer, or else the latest. */
export const validQuotation = (offers: Quotation[]) =>
  offers.find(({ isConfirmVersion }) => isConfirmVersion) ?? offers.at(-1)
