import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { apiCustomerReceiptPlanPreview, type CustomerContract } from '@/api/contract'
import { apiContractTemplateInfo } from '@/api/electronicContract'
import { apiQuotationSchemeNewAmount } from '@/api/quotation'
import { receivableOf } from '@/composables/contract/contractKinds'
import { useAnswer } from '@/composables/page/useAnswer'
import { amountOf } from '@/core/money'
import { dataOf } from '@/core/reply'
import { useUserStore } from '@/stores/userState'
import {
  knownValues,
  missingParameter,
  planNumText,
  readStoredValues,
  type ContractAmounts,
  type ContractCustomer,
  type ContractValues,
} from './contractValues'
import { estimateInstalmentAmount } from './instalments'
import { parseTemplate, type TemplatePlanRow } from './template'

type PlanRowEdit = Pick<TemplatePlanRow, 'receiptNode' | 'receiptRatio'>

const SETTLED_MS = 500
const inCents = (amount: string | number | undefined) => amountOf(amount).round(2).toNumber()

/** What is agreed on: a template, the values that it asks for, and in which parts the contract is paid. */
export function useContractTerms(customer: ContractCustomer) {
  const user = useUserStore()
  const templateId = ref('')
  const template = useAnswer(
    () => templateId.value,
    (id) => apiContractTemplateInfo({ id }),
  )
  const form = computed(() => parseTemplate(template.data ?? {}))

  const values = ref<ContractValues>({})
  const quoted = shallowRef<number>()
  const planEdits = ref<Partial<Record<number, PlanRowEdit>>>({})

  /** Fills in what is known, wherever the user has not written anything. */
  function seed() {
    const seeds: ContractValues = {
      ...knownValues(customer, user.tenantInfo),
      contractAmount: quoted.value,
      discountAmount: 0,
    }
    for (const [code, value] of Object.entries(seeds)) if (value !== '') values.value[code] ??= value
  }
  watch([() => user.tenantInfo, quoted], seed, { immediate: true })

  async function askForQuotation() {
    const amount = await dataOf(apiQuotationSchemeNewAmount(customer.customerId))
    if (amount !== undefined) quoted.value = inCents(amount)
  }
  if (customer.customerId) void askForQuotation()

  function begin(id: string, stored: ContractValues = {}, edits: typeof planEdits.value = {}) {
    templateId.value = id
    values.value = stored
    planEdits.value = edits
    seed()
  }

  /** Goes on with a contract as it was stored. */
  function resume({ customerContractElectronic = {}, contractAmount, discountAmount, planList }: CustomerContract) {
    const { elecContractTemplateId, templateId: id = '', jsonContent } = customerContractElectronic
    const stored = readStoredValues(jsonContent)
    stored.contractAmount ||= contractAmount
    stored.discountAmount ||= discountAmount
    const edits = (planList ?? []).map(({ planNum, receiptNode = '', receiptRatio }) => [
      planNum - 1,
      { receiptNode, receiptRatio: String(receiptRatio ?? '') },
    ])
    begin(elecContractTemplateId || id, stored, Object.fromEntries(edits))
  }

  const amounts = computed((): ContractAmounts => {
    const { contractAmount, discountAmount } = values.value
    return {
      contractAmount: inCents(contractAmount),
      discountAmount: inCents(discountAmount),
      receivableAmount: receivableOf({ contractAmount, discountAmount }),
    }
  })
  const written = computed((): ContractValues & ContractAmounts => ({ ...values.value, ...amounts.value }))

  const plan = computed(() => ({
    mode: template.data?.mode,
    receivableAmount: amounts.value.receivableAmount,
    rows: form.value.planRows.map((row) => ({ ...row, ...planEdits.value[row.index] })),
  }))
  const planQuestion = computed(() => {
    const { mode, receivableAmount: totalAmount, rows } = plan.value
    if (!mode || !totalAmount || !rows.length) return ''
    const planList = rows.map((row, index) => ({
      planNum: index + 1,
      planNumName: row.planNumName,
      planNumText: planNumText(row),
      receiptRatioType: row.receiptRatioType,
      receiptRatio: amountOf(row.receiptRatio).toNumber(),
    }))
    return JSON.stringify({ totalAmount, mode, planList })
  })
  const settledQuestion = ref('')
  watch(planQuestion, (question, _, onCleanup) => {
    const timer = setTimeout(() => (settledQuestion.value = question), SETTLED_MS)
    onCleanup(() => clearTimeout(timer))
  })
  const counted = useAnswer(
    () => settledQuestion.value,
    (question) => apiCustomerReceiptPlanPreview(JSON.parse(question)),
  )
  /** As the server counts them; what it has counted before the last change no longer holds. */
  const planRows = computed(() => {
    const isCounted = settledQuestion.value === planQuestion.value
    return plan.value.rows.map((row, index) => {
      const amount = isCounted ? counted.data?.[index]?.planAmount : undefined
      return { ...row, amount: amount === undefined ? estimateInstalmentAmount(plan.value, row) : inCents(amount) }
    })
  })

  function changePlanRow({ index, receiptNode, receiptRatio }: TemplatePlanRow, change: Partial<PlanRowEdit>) {
    planEdits.value[index] = { receiptNode, receiptRatio, ...change }
  }

  return reactive({
    template,
    templateId,
    values,
    written,
    groups: computed(() => form.value.groups),
    planRows,
    missing: computed(() => missingParameter(form.value.groups, written.value)),
    choose: (id: string) => void (id !== templateId.value && begin(id)),
    resume,
    changePlanRow,
  })
}

export type ContractTerms = ReturnType<typeof useContractTerms>
