/*
 * Sets up the approvals of a quotation scheme and of a change to one, both for reading only. The
 * scheme needs two calls, whose results are merged before its fields are built; the change needs
 * one. In both, fields depend on the record and the task, and entries that don't apply are left
 * out.
 */
import type { WorkflowTaskInfo } from '@/api/approval'
import type { UploadedFile } from '@/api/file'
import {
  apiQuotationChangeSchemeSelectAuditInfo,
  apiQuotationSchemeInfoWithControlCalculation,
  apiQuotationSchemeSelectAuditInfo,
  type QuotationAuditInfo,
  type QuotationScheme,
} from '@/api/quotation'
import { BY_SPACE } from '@/api/scheme'
import { isPicture, isVideo } from '@/composables/upload/openFile'
import { dataOf } from '@/core/reply'
import { roomAmounts } from '@/core/roomAmounts'
import { defineAuditForm } from '../auditForm'
import CostSheets from '../CostSheets.vue'

/**
 * Used both to register the form and to recognise the finance step, so the two cannot drift apart.
 */
const FINANCE = 'QUOTATION_CHANGE_FORM_FINANCE'

type SchemeToApprove = QuotationAuditInfo & Pick<QuotationScheme, 'quotationType' | 'spaceList'>

async function loadScheme({ businessKey }: WorkflowTaskInfo) {
  // The summary lacks the quotation type and rooms, so the calculated scheme is fetched alongside
  // it.
  const [summary, scheme] = await Promise.all([
    apiQuotationSchemeSelectAuditInfo({ schemeId: businessKey }),
    dataOf(apiQuotationSchemeInfoWithControlCalculation({ id: businessKey })),
  ])
  // Comes before the summary's check: a missing scheme is an error even if the summary was refused
  // too, while a refused summary alone is returned as it is.
  if (!scheme) throw new Error('The quotation could not be loaded')
  if (!summary.status) return summary
  // Without schemeInfoCO both values are undefined, and the form shows just the address and total.
  const { quotationType, spaceList } = scheme.schemeInfoCO ?? {}
  const data: SchemeToApprove = { ...summary.data, quotationType, spaceList }
  return { ...summary, data }
}

export const quotationSchemeForm = defineAuditForm({
  codes: ['QUOTATION_AUDIT_FORM_DEFAULT', 'QUOTATION_AUDIT_FORM_FINANCE'],
  load: loadScheme,
  fields({ address, totalAmount, attachmentList, quotationType, spaceList }: SchemeToApprove, { task }) {
    // A known type other than by space counts as filed. Only then do the attachments appear, and
    // the cost sheets additionally need a customer.
    const isFiled = !!quotationType && quotationType !== BY_SPACE
    const { customerId } = task
    return [
      { is: 'line', label: '详细地址', value: address },
      { is: 'line', label: '总造价（元）', value: totalAmount || '' },
      !!spaceList?.length && {
        is: 'group',
        label: '空间信息',
        fields: roomAmounts(totalAmount, spaceList).map(({ label, value }) => ({ is: 'line', label, value })),
      },
      isFiled && { is: 'files', label: '附件', value: attachmentList },
      isFiled && !!customerId && { is: 'part', label: '', component: CostSheets, props: { customerId } },
    ]
  },
  formData: 'none',
})

/**
 * Decides between the two file lists of a change: each file lands in exactly one of them, videos
 * next to pictures.
 */
const isMedia = (file: UploadedFile) => isPicture(file) || isVideo(file)

export const quotationChangeForm = defineAuditForm({
  codes: ['QUOTATION_CHANGE_FORM_DEFAULT', FINANCE],
  load: ({ businessKey }) => apiQuotationChangeSchemeSelectAuditInfo({ schemeId: businessKey }),
  fields(change, { task }) {
    // The defaults allow the two attachment lists to be joined even when either is undefined.
    const { isOwn, attachmentList = [], uploadAttachmentList = [] } = change
    const files = [...attachmentList, ...uploadAttachmentList]
    // Only a missing ratio becomes a slash; a ratio of 0 is shown as 0%.
    const margin = (ratio?: number) => (ratio === undefined ? '/' : `${ratio}%`)
    const isFinance = task.formCode === FINANCE
    // Forecasts appear at the finance step alone. If isOwn is true only the first stays, if false
    // only the second, and if it is unset both do, which gives four lines.
    const forecasts = [
      {
        name: '自营',
        isShown: isOwn !== false,
        cost: change.ownForecastCostPrice,
        ratio: change.ownForecastRatio,
        sum: '劳务成本+材料成本',
      },
      {
        name: '发包',
        isShown: isOwn !== true,
        cost: change.packageForecastCostPrice,
        ratio: change.packageForecastRatio,
        sum: '发包成本',
      },
    ].filter(({ isShown }) => isFinance && isShown)
    // The help texts merely explain the figures; cost and ratio are taken from the record and not
    // calculated here. Inside flatMap, as const keeps the field kind a literal type.
    return [
      { is: 'line', label: '详细地址', value: change.address },
      { is: 'line', label: '变更金额（元）', value: change.totalAmount },
      ...forecasts.flatMap(({ name, cost, ratio, sum }) => [
        {
          is: 'line' as const,
          label: `${name}预估成本（元）`,
          value: cost,
          help: `${name}预估成本（元） = 变更项的${sum}`,
        },
        {
          is: 'line' as const,
          label: `${name}预估毛利率`,
          value: margin(ratio),
          help: `${name}预估毛利率 =（变更金额-${name}预估成本）/变更金额`,
        },
      ]),
      { is: 'files', label: '图片', accept: 'media', value: files.filter(isMedia) },
      { is: 'files', label: '附件', accept: 'all', value: files.filter((file) => !isMedia(file)) },
    ]
  },
  formData: 'none',
})
