/*
 * Takes a contract through saving, printing and signing against a fake server, with plain objects
 * in place of the signer and the terms. The callbacks are spies, so the tests see what the user
 * would be told, while the recorded requests show what was really sent. Together they guard that
 * one contract is never stored twice, that a failed step can be repeated, and that checks stop a
 * request before it leaves.
 */
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'
import type { ContractTerms } from './useContractTerms'
import type { Signer } from './useSigner'
import { useSubmission } from './useSubmission'

const customer = { customerId: '7', customerName: '', customerTel: '', projectAddress: '' }
const sealed = { entity: { id: '1' }, seal: { sealId: '3' } }
const agreed = {
  template: { data: { id: '2' } },
  written: { customerName: '陈先生', receivableAmount: 100 },
  planRows: [] as object[],
}
/**
 * Requests that carry no contract, such as the one for the signature, give undefined.
 */
const isDraft = (data: Record<string, unknown>) => (data.customerContract as { draft: number } | undefined)?.draft

/**
 * Mounts a bare component so that the composable runs inside a setup. The defaults pass the
 * checks, so a test replaces only the part that it wants to fail.
 */
function begin(terms: object = agreed, signer: object = sealed) {
  setActivePinia(createPinia())
  const heard = { onProblem: vi.fn(), onStored: vi.fn(), onPrinted: vi.fn(), onLinked: vi.fn() }
  let submission!: ReturnType<typeof useSubmission>
  mount({
    setup() {
      submission = useSubmission({ customer, signer: signer as Signer, terms: terms as ContractTerms, ...heard })
      return () => null
    },
  })
  return { submission, ...heard }
}

it('submits a contract once, however often its signature has to be asked for', async () => {
  // The signature is refused at first, which leaves the contract submitted but without a link.
  let isDown = true
  const sent = fakeServer(({ path }) => {
    if (path.endsWith('startEsign') && isDown) return refused('签署服务繁忙')
    return ok(path.endsWith('/save') ? '55' : null)
  })
  const { submission, onLinked, onProblem } = begin()
  // Without a contract id there has been no preview yet, and signing stops at the last of its
  // checks.
  await submission.sign()
  expect(onProblem).toHaveBeenCalledWith('请先点击「下一步」生成预览')
  await submission.save()
  // This stores the contract as final and then fails on the signature; the submission itself still
  // stands.
  await submission.sign()
  // A submitted contract is no draft any more, so this must send nothing.
  await submission.save()
  expect(onLinked).not.toHaveBeenCalled()
  isDown = false
  // Only the signature is asked for again, without a second update.
  await submission.sign()
  expect(onLinked).toHaveBeenCalledOnce()
  // The first save creates a draft and signing updates it with draft 0. Only the first four
  // requests are compared, because a request to shorten the link follows the success.
  expect(sent.slice(0, 4).map(({ path, data }) => [path.split('/').at(-1), isDraft(data)])).toEqual([
    ['save', 1],
    ['update', 0],
    ['startEsign', undefined],
    ['startEsign', undefined],
  ])
  expect(sent[0]!.data).toMatchObject({ customerName: '陈先生', sealId: '3' })
  expect(submission.contractId).toBe('55')
})

it.each([
  ['alone', ok('55')],
  ['in a record', ok({ contractId: '55' })],
  ['as a number', ok(55)],
  ['beside the data', { ...ok(), id: '55' }],
  ['beside data that say nothing', { ...ok(true), id: '55' }],
])('saves the same contract again where the answer names it %s', async (_, answer) => {
  const sent = fakeServer(() => answer)
  const { submission } = begin()
  // The first answer has to yield the id, whatever its shape; otherwise the second save would
  // create another contract.
  await submission.save()
  await submission.save()
  expect(sent.map(({ path }) => path.split('/').at(-1))).toEqual(['save', 'update'])
  expect(sent[1]!.data.customerContract).toMatchObject({ id: '55' })
})

it.each([
  ['选择主体', agreed, { ...sealed, seal: undefined }],
  ['选择模板', { ...agreed, template: {} }, sealed],
])('leads back to "%s" for what is missing there', async (step, terms, signer) => {
  const { submission, onProblem } = begin(terms, signer)
  // The three actions check in different orders, but each case lacks just one thing, so all name
  // the same step.
  for (const attempt of [submission.save, submission.print, submission.sign]) await attempt()
  expect(onProblem.mock.calls).toEqual([[step], [step], [step]])
})

it('prints again what was stored without its pages, and stores no second contract', async () => {
  const files = { pdfAttachmentList: [{ path: 'VELK/contracts/88.pdf', name: '合同.pdf' }] }
  fakeServer(({ path }) => {
    // The refusal itself carries the id: 88 is read out of the message, and the pages are then
    // asked for again under it.
    if (path.endsWith('previewPdf')) return refused('PDF 生成失败，合同已保存（合同ID：88）')
    return ok(path.endsWith('info') ? files : null)
  })
  const { submission, onPrinted } = begin()
  await submission.print()
  // The id is kept although the preview was refused, so a later save updates contract 88.
  expect(submission.contractId).toBe('88')
  expect(submission.pdf.url).toMatch(/VELK\/contracts\/88\.pdf$/)
  expect(onPrinted).toHaveBeenCalledOnce()
})

it('prints nothing that could not be paid, or that hides the customer’s number', async () => {
  const sent = fakeServer(() => ok())
  const template = { data: { id: '2', contractType: 'contract_package', mode: 'installment_proportional_reduction' } }
  const planRows = [
    { receiptRatioType: 'ratio', receiptRatio: '70' },
    { receiptRatioType: 'system_calculation', receiptRatio: '' },
    { receiptRatioType: 'yuan', receiptRatio: '20000' },
  ]
  // 70% of 41923.56 is 29346.49, and with the fixed 20000 that makes 49346.49. This exceeds the
  // whole sum, so nothing is left for the row that the system calculates.
  const overdrawn = begin({ template, planRows, written: { receivableAmount: 41923.56 } })
  await overdrawn.submission.print()
  expect(overdrawn.onProblem).toHaveBeenCalledWith(expect.stringContaining('当前收款计划不可用'))
  // A discount of 200 on a price of 100 leaves nothing to pay, and the problem names the discount
  // field.
  const free = begin({ ...agreed, written: { contractAmount: 100, discountAmount: 200, receivableAmount: 0 } })
  await free.submission.print()
  expect(free.onProblem).toHaveBeenCalledWith('优惠金额')
  // The number is there but masked, so the message asks for it to be revealed instead of calling
  // the parameters incomplete.
  const masked = begin({ ...agreed, missing: { code: 'customerTel' }, written: { customerTel: '139****4240' } })
  await masked.submission.save()
  expect(masked.onProblem).toHaveBeenCalledWith(expect.stringContaining('显示完整号码'))
  // All three were stopped by their checks, before any request.
  expect(sent).toEqual([])
})
