import { apiReqfundDetail, apiReqfundValidateDetail } from '@/api/reqfund'
import CostControlInfo from '@/components/business/money/cost-control-info/index.vue'
import { fundRequestFields } from '@/composables/documents/fundRequest'
import { toFundRequest, totalOf, withTasks } from '@/composables/money/fundRequest'
import { useReqfund } from '@/composables/money/useReqfund'
import { useAnswer } from '@/composables/page/useAnswer'
import { useStandIn } from '@/composables/page/useStandIn'
import { involvedPeriods } from '@/core/fundPeriods'
import { addAmounts } from '@/core/money'
import { defineAuditForm } from '../auditForm'
import ReqfundPeriods from '../ReqfundPeriods.vue'

/**
 * Spread over a line to blank both properties: an undefined value overrides the stored one and
 * then disappears from the JSON.
 */
const UNKNOWN_COSTS = { costMoney: undefined, historyMoney: undefined }

export const fundRequestForm = defineAuditForm({
  codes: ['REQ_FUND_FORM_DEFAULT'],
  load: ({ businessKey: id }) => apiReqfundDetail({ id }),
  toDoc: toFundRequest,
  use(doc, { processStatus }) {
    const facts = useReqfund(doc, { isApproved: true })
    // Without them the request can still be read and decided.
    facts.loadEnumerations().catch(() => {})
    // Yields a request only while the process is under review and the customer is known; otherwise
    // the result is falsy. It reads doc.value, which may still be empty before loading.
    const validation = useAnswer(() => {
      const { id: reqfundId, customerId, involvedPeriod = '' } = doc.value ?? {}
      return processStatus === '审核中' && customerId && { customerId, involvedPeriod, requestMoney: 0, reqfundId }
    }, apiReqfundValidateDetail)
    return { facts, costs: useStandIn(facts.costs), validation }
  },
  isWhole: ({ facts: { costs, scheme }, validation }) => costs.isKnown && scheme.isKnown && validation.isKnown,
  fields(doc, context, { facts, costs: { value: costs }, validation }) {
    const { data, state } = facts.costs
    const { settlementMoney = 0, projectReqfundMoney = 0, remainingReqfundMoney = 0 } = doc
    // What remains is settled less paid, so 800 settled and 300 paid leave 500. The paid amount
    // needs its default, since negating undefined gives NaN.
    const costControl = {
      showCostControlInfo: true,
      costInfo: costs,
      remainingReqfundAmount: addAmounts([costs?.settleAmount, -(costs?.payAmount ?? 0)]),
      requestFundsInfo: doc,
      salaryTypeList: facts.wageTypes,
      costSchemeInfo: facts.scheme.data,
      settlementTypeList: facts.settlementTypes,
      class: { awaited: !data },
    }
    return [
      state === 'error' && {
        is: 'group',
        label: '',
        fields: [
          { is: 'line', label: '项目应结算', value: `¥ ${settlementMoney}` },
          { is: 'line', label: '项目已请款', value: projectReqfundMoney },
          { is: 'line', label: '剩余可请款', value: remainingReqfundMoney },
        ],
      },
      state !== 'error' && !!costs && { is: 'part', label: '', component: CostControlInfo, props: costControl },
      involvedPeriods(validation.data).length > 0 && {
        is: 'part',
        label: '',
        component: ReqfundPeriods,
        props: { validation: validation.data },
      },
      ...fundRequestFields(doc, context, facts),
    ]
  },
  onEdit(doc, field) {
    // The list may be empty, hence the check of the line before its tasks are cleared.
    const [line] = doc.reqfundDetailList
    if (field === 'settlementType' && line) Object.assign(line, { workTaskIds: '', workTaskNames: '' })
  },
  // The requested sum is totalled from the lines, not taken from the document: lines of 200.1 and
  // 100.2 send 300.3 even if 900 was stored.
  formData(doc, { facts }) {
    const { id, type, settlementType, customerId, remark, schemeComprehensiveId = '' } = doc
    const { attachmentList, picAttachmentList } = doc
    return {
      ...{ id, type, settlementType, customerId, remark, schemeComprehensiveId },
      // What an earlier decision has noted of the costs may be about other work.
      reqfundDetailList: withTasks(doc).map((line, index) => ({ ...line, ...UNKNOWN_COSTS, ...facts.costOf(index) })),
      ...{ attachmentList, picAttachmentList },
      requestMoney: totalOf(doc),
    }
  },
})
