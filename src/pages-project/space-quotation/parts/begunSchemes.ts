import { apiQuotationSchemeList, type QuotationScheme } from '@/api/quotation'
import { BY_SPACE } from '@/api/scheme'
import { asList } from '@/core/reply'

const isUnderWork = ({ quotationType, status }: QuotationScheme) =>
  quotationType === BY_SPACE && (!status || status === 'nopass')

/** What has been begun room by room for a customer and isn't submitted, or has come back. */
export async function listBegunSchemes(customerId: string) {
  const reply = await apiQuotationSchemeList({ customerId })
  return reply.status ? { ...reply, data: asList(reply.data).filter(isUnderWork) } : reply
}
