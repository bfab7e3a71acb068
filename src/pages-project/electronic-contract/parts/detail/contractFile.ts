/*
 * Looks up the PDF of a contract at the signing service, to show it or to keep it on the phone.
 * Both ways start with `findPdf`, which answers an empty string when there is no file and throws
 * when the service refuses, so that the user can be told which of the two it was.
 */
import type { CustomerContract } from '@/api/contract'
import { apiCrmecontractEcontractDetail } from '@/api/contractSigning'
import { isElectronic } from '@/composables/contract/contractKinds'
import { openPdf } from '@/composables/contract/openPdf'
import { showToast, withOverlay } from '@/core/feedback'
import { isWebAddress } from '@/core/hosts'
import { saveToDownloads } from '@/platform/downloads'
import { releaseLocalFile } from '@/platform/files'
import { downloadFile } from '@/platform/http'

/** Where the signing service keeps the contract; empty when it has none. That it could not be asked is no "none". */
async function findPdf({ econtractId, customerContractElectronic }: CustomerContract) {
  const id = econtractId || customerContractElectronic?.econtractId
  if (!id) return ''
  const reply = await apiCrmecontractEcontractDetail(id)
  // A refusal arrives as an ordinary reply, so it is turned into an error here; otherwise it would
  // pass for "no file".
  if (!reply.status) throw new Error(reply.message)
  const { econtractPdfUrl = '' } = reply.data ?? {}
  return isWebAddress(econtractPdfUrl) ? econtractPdfUrl : ''
}

const nameOf = ({ contractNo = '' }: CustomerContract) => `合同${contractNo}.pdf`

export async function viewContract(contract: CustomerContract) {
  const texts = { loading: '打开中...', missing: '暂无文件', failed: '打开失败' }
  // Null stands for a failed lookup, while an empty address goes on to `openPdf` along with the
  // text for a missing file.
  const url = await withOverlay(() => findPdf(contract), texts.loading).catch(() => null)
  return url === null ? showToast(texts.failed) : openPdf({ url, name: nameOf(contract) }, texts)
}

/** Answers how it went. */
async function keepOnPhone(contract: CustomerContract) {
  const url = await findPdf(contract)
  if (!url) return '暂无PDF文件'
  const { path } = await downloadFile({ url, name: nameOf(contract) })
  if (!path) return '下载失败'
  // The downloaded copy is released whether saving succeeds or fails, but not before it has ended.
  const saved = saveToDownloads(path).finally(() => releaseLocalFile(path))
  return saved.then(
    () => '已保存到本地',
    () => '保存失败',
  )
}

export async function downloadContract(contract: CustomerContract) {
  if (!isElectronic(contract)) return showToast('该合同暂不支持下载')
  // `keepOnPhone` answers with the text to show; the catch covers a lookup or a download that
  // throws.
  showToast(await withOverlay(() => keepOnPhone(contract), '下载中...').catch(() => '下载失败'))
}
