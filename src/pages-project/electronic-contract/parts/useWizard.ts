import { computed, nextTick, reactive, ref, watch } from 'vue'
import { apiCustomerContractInfo, apiCustomerContractList, type CustomerContract } from '@/api/contract'
import {
  draftExists,
  getContractTypeName,
  isDraft,
  isLive,
  liveContractExists,
} from '@/composables/contract/contractKinds'
import { showField } from '@/components/business/documents/doc-form/fieldFinder'
import { useSubmit } from '@/composables/forms/useSubmit'
import { askToDiscard, useUnsaved } from '@/composables/forms/useUnsaved'
import { onBackPress, usePage } from '@/composables/page/usePage'
import { askUser, showToast, withOverlay } from '@/core/feedback'
import { resetUnifiedToken } from '@/core/gateway'
import { back, replace } from '@/core/navigation'
import { useUserStore } from '@/stores/userState'
import type { ContractCustomer } from './contractValues'
import { LINK, PREVIEW, SIGNER, STEPS, TEMPLATE, TERMS } from './steps'
import { useContractTerms } from './useContractTerms'
import { useSigner } from './useSigner'
import { useSubmission } from './useSubmission'
import { useTemplates } from './useTemplates'

/** The way of an online contract, from who signs it to the link for the customer. */
export function useWizard(customer: ContractCustomer) {
  const page = usePage()
  const { contractId: draftId, autoResumeDraft } = page.query
  const { customerId } = customer
  const step = ref<number>(SIGNER)

  watch(step, () => page.scroller?.scrollTo(0, 0), { flush: 'post' })

  void useUserStore()
    .getCurrentUserTenantInfo()
    .catch(() => {})
  // The signing service wants one that lasts until the contract is done.
  resetUnifiedToken()
  const signer = useSigner()
  const terms = useContractTerms(customer)
  const { templates, listFor } = useTemplates(terms)

  /** Nobody can go on with a contract that has been submitted: only here its link can still be had. */
  const askToGiveUp = () =>
    askUser({
      content: '合同已提交，但签约链接还没有生成，客户无法签署。离开后只能取消该合同重新发起，确定离开吗？',
      confirmText: '离开',
      cancelText: '继续生成',
    })
  /** From whichever step, and not just to the one before. */
  let isLeaving = false
  const unsaved = useUnsaved(
    terms.typed,
    async () => (isLeaving = await (submission.isSubmitted ? askToGiveUp() : askToDiscard())),
  )

  /** Leads to where it can be mended: to the step that the check names, or else to the terms. */
  async function showProblem(about: string) {
    const named = STEPS.findIndex((name) => name === about)
    step.value = named < 0 ? TERMS : named
    await nextTick()
    if (named < 0) await showField(page.scroller!, terms.missing?.label ?? about)
  }

  const submission = useSubmission({
    ...{ customer, signer, terms },
    onProblem: showProblem,
    onStored: unsaved.settle,
    onPrinted: () => (step.value = PREVIEW),
    onLinked() {
      unsaved.settle()
      step.value = LINK
    },
  })
  watch(() => submission.isSubmitted, unsaved.unsettle)

  /** Company and template stay where the user has just chosen them. */
  async function resume(id: string) {
    const reply = await withOverlay(() => apiCustomerContractInfo({ id })).catch(() => undefined)
    if (!reply) return showToast('草稿加载失败')
    if (!reply.status || !reply.data) return showToast(reply.message || '草稿信息不存在')
    if (!terms.templateId) signer.resume(reply.data.customerContractElectronic ?? {})
    terms.resume(reply.data)
    unsaved.settle()
    submission.contractId = id
    step.value = TERMS
  }
  if (draftId) void resume(draftId)

  function showTemplates() {
    if (signer.entity) listFor(signer.entity.rawId || signer.entity.id)
    step.value = TEMPLATE
  }

  const contractType = () =>
    templates.data?.find(({ id }) => id === terms.templateId)?.contractType || 'contract_decoration'

  /** Drafts that the user doesn't want to go on with. */
  const declined = new Set<string>()

  /** There is one contract of a type: one that lives is shown, and a draft is gone on with unless the user says no. */
  async function settleDuplicates(contracts: CustomerContract[]) {
    const others = contracts.filter(({ id }) => id !== submission.contractId)
    const draft = others.find((contract) => isDraft(contract) && !declined.has(contract.id))
    if (others.some(isLive)) {
      const content = liveContractExists(await getContractTypeName(contractType()))
      await askUser({ title: '温馨提示', content, showCancel: false, confirmText: '点击查看' })
      return replace('customer-info-index', { id: customerId, tab: 'ContractQuotation', tagsChecked: 'hetong' })
    }
    if (draft) {
      const content = draftExists(await getContractTypeName(contractType()))
      const isWanted = autoResumeDraft === '1' && !unsaved.isChanged()
      if (isWanted || (await askUser({ title: '提示', content }))) return resume(draft.id)
      declined.add(draft.id)
    }
    step.value = TERMS
  }

  /** Until the answer is there, the customer may have one: then the user asks again. */
  const checking = useSubmit({
    checks: () => [[terms.templateId, '请选择合同模板']],
    sendingText: '校验中...',
    send: () => apiCustomerContractList({ customerId, contractType: contractType(), pageNo: 1, pageSize: 50 }),
    done: (contracts) => settleDuplicates(Array.isArray(contracts) ? contracts : []),
  })

  function next() {
    if (step.value === TERMS) return submission.print()
    if (step.value === TEMPLATE) return checking.submit()
    if (signer.problem) showToast(signer.problem)
    else showTemplates()
  }

  const hasPrevious = computed(() => step.value > SIGNER && step.value < LINK && !submission.isSubmitted)
  function previous() {
    if (!hasPrevious.value || submission.isBusy) return
    if (step.value === TERMS) showTemplates()
    else step.value--
  }

  function leave() {
    isLeaving = true
    return back()
  }
  onBackPress(() => {
    if (isLeaving || !hasPrevious.value) return false
    previous()
    return true
  })

  return reactive({ step, signer, terms, templates, submission, hasPrevious, next, previous, leave })
}
