import { showToast } from '@/core/feedback'
import { decodeQuery } from '@/core/query'
import { scanQrCode } from '@/platform/scan'
import { isUnsupported } from '@/platform/shell'

function explain(error: Error) {
  if (error.message.includes('cancel')) return
  showToast(isUnsupported(error) ? '当前浏览器无法识别二维码' : '扫码失败，请重试')
}

/** The text of a QR code, empty when none could be read; null when there was no scan, which the user then knows. */
export const scanText = () =>
  scanQrCode().catch((error: Error) => {
    explain(error)
    return null
  })

/** What the address in a code says after its "?": codes on materials name them there. */
export const scannedQuery = (code: string) => decodeQuery(code.split('?')[1] ?? '')
