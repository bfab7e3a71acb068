import { phonePlugin } from './plugin'
import { facility } from './shell'

/** Keeps a local file on the phone, under its name; a browser downloads it. */
export const saveToDownloads = facility('saveToDownloads', (path: string) => phonePlugin.saveToDownloads({ path }))
