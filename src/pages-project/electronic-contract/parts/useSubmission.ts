import { computed, reactive, ref, shallowRef } from 'vue'
import {
  apiContractElectronicInfo,
  apiContractElectronicPreviewPdf,
  apiContractElectronicRegeneratePDF,
  apiContractElectronicSave,
  apiContractElectronicUpdate,
  apiCustomerContractStartEsign,
  apiShorturlCreateShortUrl,
} from '@/api/electronicContract'
import { announceChange } from '@/composables/customer/changes'
import { contractChecks } from '@/composables/documents/contract'
import { useSubmit, type Check } from '@/composables/forms/useSubmit'
import { wait } from '@/core/clock'
import { envConfig } from '@/core/config'
import { showToast } from '@/core/feedback'
import { programVersion } from '@/core/miniProgram'
import { buildOssUrl } from '@/core/oss'
import { dataOf } from '@/core/reply'
import type { ApiResponse } from '@/core/rest'
import type { ContractCustomer } from './contractValues'
import { buildPayload, storedId } from './payload'
import { SIGNER, STEPS, TEMPLATE } from './steps'
import type { ContractTerms } from './useContractTerms'
import type { Signer } from './useSigner'

/** The customer finds the contract there: the link is the same for all. */
export const SIGNING_LINK = `${envConfig.mallProgramUrl}/#/mp/open?type=velk&envVersion=${programVersion}`

const HIDDEN_PHONE = '合同上要印联系电话，请点击号码旁的眼睛显示完整号码'
const STORED_WITHOUT_PDF = /合同已保存（合同ID：(\S+?)）/
/** A second tap on the button that prints the contract must not hit the one that submits it. */
const SHORTEST_PREVIEW_MS = 500

/** Without an answer there is no message either, and the caller's own text says what has failed. */
const answered = <T>(call: Promise<ApiResponse<T>>) =>
  call.catch((): ApiResponse<T> => ({ status: false, message: '' }))

interface SubmissionOptions {
  customer: ContractCustomer
  signer: Signer
  terms: ContractTerms
  /** Hears of the check that has failed: of the step or the field that it names, else of its text. */
  onProblem: (about: string) => void
  /** What stands in the terms is the server's too. */
  onStored: () => void
  onPrinted: () => void
  onLinked: () => void
}

/** Takes the contract to the server: stored, printed, submitted, and handed to the customer to sign. */
export function useSubmission({
  customer,
  signer,
  terms,
  onProblem,
  onStored,
  onPrinted,
  onLinked,
}: SubmissionOptions) {
  const contractId = ref('')
  const pdf = shallowRef<{ url?: string; name?: string }>({})
  /** From now on it belongs to the customer too: it is no draft that could be changed. */
  const isSubmitted = ref(false)
  const link = ref(SIGNING_LINK)

  const write = (draft: 0 | 1) => {
    const contract = { id: contractId.value, customer, template: terms.template.data!, sealId: signer.seal!.sealId }
    return buildPayload({ ...contract, values: terms.written, planRows: terms.planRows }, draft)
  }

  function keep(id?: string) {
    contractId.value = id || contractId.value
    onStored()
    announceChange('contracts')
  }

  async function store(draft: 0 | 1) {
    const operation = contractId.value ? apiContractElectronicUpdate : apiContractElectronicSave
    const reply = await answered(operation(write(draft)))
    if (reply.status) keep(storedId(reply))
    return reply
  }

  const sealCheck = (): Check => [signer.seal, '请选择印章', STEPS[SIGNER]]
  const templateCheck = (): Check => [terms.template.data, '请选择合同模板', STEPS[TEMPLATE]]
  /** What it comes to must be payable, as that of a contract on paper. */
  const termsChecks = (): Check[] => [
    [terms.missing?.code !== 'customerTel' || !terms.written.customerTel, HIDDEN_PHONE],
    [!terms.missing, '请填写完整的参数'],
    ...(terms.template.data && signer.seal ? contractChecks(write(1).customerContract) : []),
  ]

  const saving = useSubmit({
    checks: () => [[terms.template.data, '请先选择合同模板', STEPS[TEMPLATE]], sealCheck(), ...termsChecks()],
    onProblem,
    sendingText: '保存中...',
    send: () => store(1),
    failText: '保存失败',
    done: () => showToast('保存成功'),
  })

  /** The contract is stored, only its pages are missing. */
  async function printAgain() {
    const id = { contractId: contractId.value }
    const isAsked = await apiContractElectronicRegeneratePDF(id).catch(() => null)
    const files = isAsked && (await dataOf(apiContractElectronicInfo(id)))
    if (!files) return { status: false as const, message: 'PDF 重试失败，请稍后重新预览' }
    const [file] = files.pdfAttachmentList ?? files.pdfAttachments ?? []
    if (!file) return { status: false as const, message: 'PDF 生成中，请稍后重试预览' }
    showToast('PDF 已重新生成')
    return { status: true as const, data: { url: buildOssUrl({ path: file.path }), name: file.name } }
  }

  async function print(): Promise<ApiResponse<{ url: string; name?: string }>> {
    const reply = await answered(apiContractElectronicPreviewPdf(write(1)))
    if (!reply.status) {
      const [, id] = STORED_WITHOUT_PDF.exec(reply.message ?? '') ?? []
      if (!id) return reply
      keep(id)
      return printAgain()
    }
    const { contractId: stored, id, pdfUrl: url, pdfName: name } = reply.data ?? {}
    keep(stored || id)
    return url ? { ...reply, data: { url, name } } : { status: false, message: 'PDF 生成成功，但未返回预览地址' }
  }

  const printing = useSubmit({
    checks: () => [sealCheck(), templateCheck(), ...termsChecks()],
    onProblem,
    sendingText: '生成预览中…',
    send: async () => (await Promise.all([print(), wait(SHORTEST_PREVIEW_MS)]))[0],
    failText: 'PDF 预览生成失败',
    done(printed) {
      pdf.value = printed!
      onPrinted()
    },
  })

  async function shorten() {
    const short = await dataOf(apiShorturlCreateShortUrl({ fullUrl: SIGNING_LINK }))
    link.value = short?.url || SIGNING_LINK
  }

  const linking = useSubmit({
    sendingText: '正在生成签约链接…',
    send: () => answered(apiCustomerContractStartEsign({ contractId: contractId.value, sealId: signer.seal!.sealId })),
    failText: '生成签约链接失败',
    done() {
      showToast('签约链接已生成')
      announceChange('contracts')
      void shorten()
      onLinked()
    },
  })

  const submitting = useSubmit({
    checks: () => [
      [signer.entity, '请选择签约主体', STEPS[SIGNER]],
      sealCheck(),
      templateCheck(),
      ...termsChecks(),
      [contractId.value, '请先点击「下一步」生成预览'],
    ],
    onProblem,
    sendingText: '正在提交合同…',
    send: () => store(0),
    failText: '提交失败',
    done() {
      isSubmitted.value = true
      return linking.submit()
    },
  })

  return reactive({
    contractId,
    pdf,
    isSubmitted,
    link,
    isBusy: computed(() => [saving, printing, submitting, linking].some(({ busy }) => busy.value)),
    save: () => !isSubmitted.value && saving.submit(),
    print: printing.submit,
    /** Submits once; a signature that could not be asked for is asked for again. */
    sign: () => (isSubmitted.value ? linking.submit() : submitting.submit()),
  })
}
