import { phonePlugin } from './plugin'
import { facility } from './shell'

/** The text of a QR code before the camera; empty when there was none to read. */
export const scanQrCode = facility('scanQrCode', async () => (await phonePlugin.scanQrCode()).text)
