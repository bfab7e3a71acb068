import { registerPlugin } from '@capacitor/core'

export interface LinkShare {
  type: 'link'
  href: string
  title: string
  summary?: string
  image?: string
}

/** A card that opens a page of a mini program. */
export interface CardShare {
  type: 'card'
  title: string
  image: string
  programId: string
  path: string
  /** 0 the released program, 2 its trial version. */
  programType: 0 | 2
  /** Opened where mini programs are not known. */
  webUrl: string
}

export interface ImageShare {
  type: 'image'
  title: string
  /** Its address. */
  image: string
}

export interface MiniProgram {
  id: string
  path: string
  type?: 0 | 2
}

export type PermissionState = 'authorized' | 'denied' | 'not determined'

export interface PermissionStates {
  location?: PermissionState
  camera?: PermissionState
  microphone?: PermissionState
  notification?: PermissionState
  album?: PermissionState
  /** The phone's own switch. */
  locationEnabled?: boolean
}

/** What the phone's shell adds to the official plugins. */
export interface PhonePlugin {
  closeSplash(): Promise<void>
  quit(): Promise<void>
  openSettings(): Promise<void>
  installPackage(file: { path: string }): Promise<void>
  hasPermission(permission: { name: string }): Promise<{ granted: boolean }>
  permissionStates(): Promise<PermissionStates>
  saveToAlbum(file: { path: string }): Promise<void>
  /** Keeps a local file under its name, where the user finds what was downloaded. */
  saveToDownloads(file: { path: string }): Promise<void>
  compressVideo(file: { path: string }): Promise<{ path: string }>
  scanQrCode(): Promise<{ text: string }>
  pushClientId(): Promise<{ id: string }>
  wechatLoginCode(options: { timeout: number }): Promise<{ code: string }>
  shareToWechat(share: LinkShare | CardShare | ImageShare): Promise<void>
  launchMiniProgram(program: MiniProgram): Promise<void>
  subscribeMessage(template: { templateId: string }): Promise<void>
}

export const phonePlugin = registerPlugin<PhonePlugin>('Phone', {
  web: () => import('./inBrowser').then(({ inBrowser }) => inBrowser),
})
