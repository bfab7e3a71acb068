import { Network } from '@capacitor/network'
import { facility } from './shell'

export const onConnected = (run: () => unknown) =>
  void Network.addListener('networkStatusChange', ({ connected }) => connected && run())

/** "wifi", "cellular", "unknown" or, without a connection, "none". */
export const networkType = facility<[], string>('networkType', async () => (await Network.getStatus()).connectionType)
