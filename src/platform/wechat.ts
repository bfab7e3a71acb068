/*
 * Puts the WeChat calls of the phone plugin behind `facility`, so that a call is logged, can be
 * answered from `phone.answers`, and is refused as not supported where the plugin lacks it.
 */
import { phonePlugin, type CardShare, type ImageShare, type LinkShare, type MiniProgram } from './plugin'
import { facility } from './shell'

export type { CardShare, LinkShare, MiniProgram } from './plugin'

const LOGIN_TIMEOUT = 30_000

export const wechatLoginCode = facility(
  'wechatLoginCode',
  async () => (await phonePlugin.wechatLoginCode({ timeout: LOGIN_TIMEOUT })).code,
)

/** Offers a link, a card or a picture to a chat. */
export const shareToWechat = facility('shareToWechat', (share: LinkShare | CardShare | ImageShare) =>
  phonePlugin.shareToWechat(share),
)

export const launchMiniProgram = facility('launchMiniProgram', (program: MiniProgram) =>
  phonePlugin.launchMiniProgram(program),
)

/**
 * Takes the bare id; the object that the plugin expects is built here.
 */
export const subscribeMessage = facility('subscribeMessage', (templateId: string) =>
  phonePlugin.subscribeMessage({ templateId }),
)
