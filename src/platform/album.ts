import { phonePlugin } from './plugin'
import { facility } from './shell'

/** Puts a local picture or video into the phone's album; a browser downloads it. */
export const saveToAlbum = facility('saveToAlbum', (path: string) => phonePlugin.saveToAlbum({ path }))
