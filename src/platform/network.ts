import { Network } from '@capacitor/network'
import { facility } from './shell'

/** "wifi", "cellular", "unknown" or, without a connection, "none". */
export const networkType = facility<[], string>('networkType', async () => (await Network.getStatus()).connectionType)
