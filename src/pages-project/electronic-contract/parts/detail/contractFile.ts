import type { CustomerContract } from '@/api/contract'
import { apiCrmecontractEcontractDetail } from '@/api/contractSigning'
import { isElectronic } from '@/composables/contract/contractKinds'
import { openPdf } from '@/composables/contract/openPdf'
import { showToast, withOverlay } from '@/core/feedback'
import { isWebAddress } from '@/core/hosts'
import { dataOf } from '@/core/reply'
import { saveToDownloads } from '@/platform/downloads'
import { releaseLocalFile } from '@/platform/files'
import { downloadFile } from '@/platform/http'

/** Where the signing service keeps the contract; empty when it has none. */
async function findPdf({ econtractId, customerContractElectronic }: CustomerContract) {
  const id = econtractId || customerContractElectronic?.econtractId
  const { econtractPdfUrl = '' } = (id && (await dataOf(apiCrmecontractEcontractDetail(id)))) || {}
  return isWebAddress(econtractPdfUrl) ? econtractPdfUrl : ''
}

const nameOf = ({ contractNo = '' }: CustomerContract) => `合同${contractNo}.pdf`

export async function viewContract(contract: CustomerContract) {
  const loading = '打开中...'
  const url = await withOverlay(() => findPdf(contract), loading)
  return openPdf({ url, name: nameOf(contract) }, { loading, missing: '暂无文件', failed: '打开失败' })
}

/** Keeps the contract on the phone. */
export async function downloadContract(contract: CustomerContract) {
  if (!isElectronic(contract)) return showToast('该合同暂不支持下载')
  const outcome = await withOverlay(async () => {
    const url = await findPdf(contract)
    if (!url) return '暂无PDF文件'
    const { path } = await downloadFile({ url, name: nameOf(contract) }).catch(() => ({ path: '' }))
    if (!path) return '下载失败'
    const saved = saveToDownloads(path).finally(() => releaseLocalFile(path))
    return saved.then(
      () => '已保存到本地',
      () => '保存失败',
    )
  }, '下载中...')
  showToast(outcome)
}
