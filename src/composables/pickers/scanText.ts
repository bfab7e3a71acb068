import { scanQrCode } from '@/platform/scan'

/** The text of a QR code, empty when none could be read; null when the user changed their mind. */
export const scanText = () =>
  scanQrCode().catch((error: Error) => {
    if (error.message.includes('cancel')) return null
    throw error
  })
