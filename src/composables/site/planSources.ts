/*
 * Supplies plan generation with server data and with a way to tell the user things, and finds the
 * templates bound to a customer's quotation. The messages share one queue for the whole module.
 */
import { apiCustomerDemandInfoByCustomerId } from '@/api/demand'
import {
  apiProjectTemplateGetCustomerProductionOrderDate,
  apiProjectTemplateItemList,
  estimateTaskDuration,
} from '@/api/plan'
import {
  apiQuotationSchemeList,
  apiQuotationSchemeSelectSchemeTemplate,
  apiQuotationTemplateInfo,
} from '@/api/quotation'
import { wait } from '@/core/clock'
import { showToast } from '@/core/feedback'
import type { PlanSources } from '@/core/plan/generate'
import { dataOf } from '@/core/reply'

const READING_MS = 2000

/**
 * The end of the queue: it settles once the last text so far has had its time.
 */
let seen = Promise.resolve()

async function say(text: string) {
  // Toast and pause last equally long, so the next text doesn't cut this one short.
  showToast(text, READING_MS)
  await wait(READING_MS)
}

/** What the generation of construction plans asks the server and tells the user, one text after the other. */
export const planSources: PlanSources = {
  templateItems: (projectTemplateId) => dataOf(apiProjectTemplateItemList({ projectTemplateId })),
  productionOrder: (templateId, customerId) =>
    dataOf(apiProjectTemplateGetCustomerProductionOrderDate({ templateId, customerId })),
  demand: (id) => dataOf(apiCustomerDemandInfoByCustomerId({ id })),
  duration: estimateTaskDuration,
  // Two calls at once give toasts at 0 and 2000 ms; the second promise settles at about 4000 ms.
  tell: (text) => (seen = seen.then(() => say(text))),
}

/** The plan templates that come with the customer's final quotation; null when there are none. */
export async function findBoundTemplates(customerId: string) {
  const schemes = await dataOf(apiQuotationSchemeList({ customerId }))
  const final = schemes?.find(({ isConfirmVersion }) => isConfirmVersion)
  if (!final) return null
  const [first] = (await dataOf(apiQuotationSchemeSelectSchemeTemplate({ schemeId: final.id }))) ?? []
  if (!first) return null
  const quotation = await dataOf(apiQuotationTemplateInfo({ id: first.quotationTemplateId }))
  // An empty list counts as none, so a result always holds at least one entry in templateIds.
  if (!quotation?.projectTemplateList?.length) return null
  const { projectTemplateList, requirementType } = quotation
  return { templateIds: projectTemplateList.map(({ configId }) => configId), requirementType }
}
