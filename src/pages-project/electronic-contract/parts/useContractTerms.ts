/*
 * Holds the terms of one contract in shared reactive state: the chosen template, the values
 * written into it, and the edits to its payment plan. Known data and the quotation seed the values
 * without replacing what is there, while a stored contract replaces them as a whole. From the
 * values come the amounts, and from these and the template's rows comes a question to the server
 * about the instalments. That question is sent only once it has stopped changing; until its answer
 * counts, local estimates stand in.
 */
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { apiCustomerReceiptPlanPreview, type CustomerContract } from '@/api/contract'
import { apiContractTemplateInfo } from '@/api/electronicContract'
import { apiQuotationSchemeNewAmount } from '@/api/quotation'
import { receivableOf } from '@/composables/contract/contractKinds'
import { useAnswer } from '@/composables/page/useAnswer'
import { isBehind } from '@/composables/record/revealPhone'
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
import { estimateInstalments } from './instalments'
import { parseTemplate, type TemplatePlanRow } from './template'

type PlanRowEdit = Pick<TemplatePlanRow, 'receiptNode' | 'receiptRatio'>

const SETTLED_MS = 500
/**
 * Rounds to two decimals, so what is shown, sent and compared has no finer fractions than cents.
 */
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
  // Stays undefined until the quotation arrives, which keeps the amount open for seeding.
  const quoted = shallowRef<number>()
  /** By their templates and rows. */
  const planEdits = ref<Partial<Record<string, PlanRowEdit>>>({})
  // The template is part of the key, so edits made under one template don't touch the same row of
  // another and are found again on return.
  const rowKey = (template: string, index: number) => `${template} ${index}`
  /** Those of the values that the system has filled in. */
  const seeded: ContractValues = {}
  // A value counts as typed if it differs from its seed, unless it is merely the full form of a
  // seed that was masked, as with a revealed phone number.
  const isTyped = ([code, value]: [string, unknown]) => value !== seeded[code] && !isBehind(seeded[code], value)

  /** Fills in what is known, wherever the user has not written anything. */
  function seed() {
    const seeds: ContractValues = {
      ...knownValues(customer, user.tenantInfo),
      contractAmount: quoted.value,
      discountAmount: 0,
    }
    // Only undefined is open to seeding: a field that the user has emptied holds an empty string
    // and stays empty. A quotation still on its way is itself undefined, so a later run can fill
    // it.
    for (const [code, value] of Object.entries(seeds))
      if (value !== '' && values.value[code] === undefined) values.value[code] = seeded[code] = value
  }
  // Runs at once for what is known already, and again when the tenant or the quotation arrives, in
  // whichever order.
  watch([() => user.tenantInfo, quoted], seed, { immediate: true })

  async function askForQuotation() {
    const amount = await dataOf(apiQuotationSchemeNewAmount(customer.customerId))
    if (amount !== undefined) quoted.value = inCents(amount)
  }
  if (customer.customerId) void askForQuotation()

  /** Most of what was filled in stands in every contract; only what the company has added to this one goes with it. */
  function choose(id: string) {
    // Choosing the same template again must not delete its custom fields.
    if (id === templateId.value) return
    // This has to come before the id changes, while the form still describes the template being
    // left.
    for (const { code, type } of form.value.groups.flatMap(({ fields }) => fields))
      if (type === 'customFields') Reflect.deleteProperty(values.value, code)
    templateId.value = id
  }

  /** Goes on with a contract as it was stored, by the template that has been chosen, if any. */
  function resume({ customerContractElectronic = {}, contractAmount, discountAmount, planList }: CustomerContract) {
    const { elecContractTemplateId, templateId: id = '', jsonContent } = customerContractElectronic
    const stored = readStoredValues(jsonContent)
    // Amounts inside the stored form come first; the contract's own fill in where those are
    // missing, empty or zero.
    stored.contractAmount ||= contractAmount
    stored.discountAmount ||= discountAmount
    const storedTemplate = elecContractTemplateId || id
    // Stored parts count from 1 and rows from 0, so planNum 1 of template "t" is kept under "t 0".
    const edits = (planList ?? []).map(({ planNum, receiptNode = '', receiptRatio }) => [
      rowKey(storedTemplate, planNum - 1),
      { receiptNode, receiptRatio: String(receiptRatio ?? '') },
    ])
    // A template chosen already stays. The edits are keyed by the stored one, so they show only if
    // both are the same.
    templateId.value ||= storedTemplate
    values.value = stored
    planEdits.value = Object.fromEntries(edits)
    // The values were replaced as a whole, which the watcher above doesn't notice, so the gaps are
    // seeded again here.
    seed()
  }

  const amounts = computed((): ContractAmounts => {
    const { contractAmount, discountAmount } = values.value
    return {
      contractAmount: inCents(contractAmount),
      discountAmount: inCents(discountAmount),
      receivableAmount: receivableOf({ contractAmount, discountAmount }),
    }
  })
  // The amounts are spread last, so a typed "2150" goes out as the number 2150.
  const written = computed((): ContractValues & ContractAmounts => ({ ...values.value, ...amounts.value }))

  // An edit overrides only the node and the ratio of its row; all else comes from the template.
  const plan = computed(() => ({
    mode: template.data?.mode,
    receivableAmount: amounts.value.receivableAmount,
    rows: form.value.planRows.map((row) => ({ ...row, ...planEdits.value[rowKey(templateId.value, row.index)] })),
  }))
  const planQuestion = computed(() => {
    const { mode, receivableAmount: totalAmount, rows } = plan.value
    // Without a mode, a sum to divide or rows to divide it into, there is nothing to ask.
    if (!mode || !totalAmount || !rows.length) return ''
    const planList = rows.map((row, index) => ({
      planNum: index + 1,
      planNumName: row.planNumName,
      planNumText: planNumText(row),
      receiptRatioType: row.receiptRatioType,
      receiptRatio: amountOf(row.receiptRatio).toNumber(),
    }))
    // As text, equal questions compare equal, although the objects are built anew each time.
    return JSON.stringify({ totalAmount, mode, planList })
  })
  const settledQuestion = ref('')
  // Each change cancels the timer of the one before, so a run of keystrokes leads to one request,
  // 500 ms after the last.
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
    // While the two differ, the server's answer belongs to older terms. After a change from 1000
    // to 2150, its 300 is set aside for the estimate of 615.
    const isCounted = settledQuestion.value === planQuestion.value
    const estimated = estimateInstalments(plan.value)
    return plan.value.rows.map((row, index) => {
      const amount = isCounted ? counted.data?.[index]?.planAmount : undefined
      return { ...row, amount: amount === undefined ? estimated[index]! : inCents(amount) }
    })
  })

  function changePlanRow({ index, receiptNode, receiptRatio }: TemplatePlanRow, change: Partial<PlanRowEdit>) {
    // Both fields are stored even if one has changed, because the edit replaces any earlier one of
    // this row.
    planEdits.value[rowKey(templateId.value, index)] = { receiptNode, receiptRatio, ...change }
  }

  // The reactive wrapper unwraps the refs, so callers read and write terms.values without .value.
  return reactive({
    template,
    templateId,
    values,
    written,
    groups: computed(() => form.value.groups),
    planRows,
    missing: computed(() => missingParameter(form.value.groups, written.value)),
    /** What the user has filled in. */
    typed: () => [Object.entries(values.value).filter(isTyped), planEdits.value],
    choose,
    resume,
    changePlanRow,
  })
}

export type ContractTerms = ReturnType<typeof useContractTerms>
