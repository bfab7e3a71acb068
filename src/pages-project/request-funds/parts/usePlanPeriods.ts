import { computed, reactive, ref, type Ref } from 'vue'
import { apiReqfundPlangroupCustomerPlan, apiReqfundValidateDetail } from '@/api/reqfund'
import type { FundRequest } from '@/composables/money/fundRequest'
import { useAnswer } from '@/composables/page/useAnswer'
import { inPeriods } from '@/core/fundPeriods'

type Question = Parameters<typeof apiReqfundValidateDetail>[0]

/** The periods in which the customer's site may request money, and whether it may do so now. */
export function usePlanPeriods(request: Ref<FundRequest>) {
  /** As long as the user has left no amount, that of the stored request counts. */
  const amount = ref<string | number>()
  const plan = useAnswer(() => {
    const { customerId } = request.value
    return customerId ? { customerId } : null
  }, apiReqfundPlangroupCustomerPlan)
  const isManual = computed(() => plan.data?.mode === 'manual')

  let asked: Question | null = null
  function question() {
    const { customerId, involvedPeriod = '', requestMoney } = request.value
    // Without its period there is nothing new to ask.
    if (customerId && !(isManual.value && !involvedPeriod)) {
      asked = { customerId, involvedPeriod, requestMoney: amount.value ?? (requestMoney || 0) }
    }
    return asked
  }

  /** The verdict on the latest amount; the one before stands until then. */
  const validation = useAnswer(question, apiReqfundValidateDetail, {
    about: ({ customerId, involvedPeriod }) => [customerId, involvedPeriod],
  })

  return reactive({
    validation,
    isManual,
    options: computed(() =>
      (plan.data?.planList ?? []).map(({ planNum }) => ({ value: planNum, label: inPeriods(planNum) })),
    ),
    validate: (money: string | number) => void (amount.value = money),
    /** Asks once more, about the amount that is to be sent; null without an answer. */
    async decide(money: string | number) {
      amount.value = money
      await validation.load()
      return validation.state === 'ready' ? (validation.data ?? {}) : null
    },
  })
}
