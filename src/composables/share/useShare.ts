import { ref } from 'vue'
import { apiBehaviorSave, type BehaviorRecord } from '@/api/behavior'
import { envConfig } from '@/core/config'
import { showToast, withOverlay, wordsOf } from '@/core/feedback'
import { MINI_PROGRAM, programType } from '@/core/miniProgram'
import { buildOssUrl } from '@/core/oss'
import { toQueryString } from '@/core/format'
import type { QueryValue } from '@/core/query'
import { releaseLocalFile } from '@/platform/files'
import { isUnsupported } from '@/platform/shell'
import { systemInfo } from '@/platform/system'
import { shareToWechat } from '@/platform/wechat'
import { useUserStore } from '@/stores/userState'
import { loadPicture, renderToFile } from '../upload/canvasJob'
import { logError } from '../start/eventLog'
import { buildShareParams } from './share'
import { batchUploadToOss } from '../upload/upload'

/** What a page passes on. Fields that are not named here travel to the shared page as its parameters. */
export interface ShareData {
  /** Page of the customers' mini program. */
  path?: string
  title?: string
  /** Object key or address of the card's picture. */
  image?: string
  /** Shares a link to this address instead of a card. */
  url?: string
  /** Text of the link. */
  summary?: string
  /** Second line of the poster. */
  name?: string
  /** Text beside the poster's code. */
  scanTips?: string
  id?: string
  projectId?: string
  [parameter: string]: QueryValue
}

/** The business object that the share is counted for. */
export type SharedObject = Partial<Pick<BehaviorRecord, 'businessType' | 'businessId' | 'businessName'>>

export const UNSUPPORTED = '当前环境暂不支持分享操作!'

const CARD_WIDTH = 600
const DEFAULT_CARD = `${envConfig.ossUrl}/VELK/images/common/defaultShareImg.png`
const cardPicture = (path: string) => buildOssUrl({ path, process: CARD_WIDTH })

/** The mini program's page with all that it is told about the share, in plain text, as that program reads it. */
export function cardPath(shareData: ShareData, shared: SharedObject) {
  const { path = 'pages/home/Home', ...fields } = {
    ...shared,
    ...(buildShareParams(shareData) as ShareData),
    shareUserId: useUserStore().userInfo?.id ?? '',
  }
  return `${path}${path.includes('?') ? '&' : '?'}${toQueryString(fields)}`
}

/** The card gets a small picture of its own: it stays when the record's is replaced. */
async function storeCardPicture(image: string) {
  const address = cardPicture(image)
  const picture = await loadPicture(address)
  const width = systemInfo().screenWidth
  const height = (width * picture.naturalHeight) / picture.naturalWidth
  const [error, file] = await renderToFile({
    name: 'share.jpg',
    width,
    height,
    scale: CARD_WIDTH / width,
    draw: (context) => context.drawImage(picture, 0, 0, width, height),
  })
  if (error) throw error
  const { successList } = await batchUploadToOss({ fileList: [file.path], businessType: 'share' })
  releaseLocalFile(file.path)
  const key = successList[0]?.ossKey
  if (!key) throw new Error('uploadFile:fail')
  return cardPicture(key)
}

async function sendToChat(shareData: ShareData, shared: SharedObject, image: string) {
  const { url, title = '', summary = '' } = shareData
  if (url) return shareToWechat({ type: 'link', href: url, title, summary, image })
  return shareToWechat({
    type: 'card',
    title,
    image,
    programId: MINI_PROGRAM.id,
    path: cardPath(shareData, shared),
    programType,
    webUrl: envConfig.shareFallbackUrl,
  })
}

function reportFailure(error: Error) {
  if (isUnsupported(error)) showToast(UNSUPPORTED)
  // Who changes their mind in WeChat knows it.
  else if (!error.message.includes('cancel')) showToast(wordsOf(error, '分享失败，请重试'))
  void logError('share:error__tessera-interior-frontend', error)
}

/** Shares into a WeChat chat; every share is counted. */
export function useShare() {
  const busy = ref(false)

  async function share(shareData: ShareData, shared: SharedObject) {
    const { businessType, businessId = '', businessName } = shared
    void apiBehaviorSave({
      businessType: businessType || 'MCS',
      businessId,
      businessName,
      actionType: 'share',
      appType: 'B',
    }).catch(() => {})
    const { image } = shareData
    const picture = image
      ? await withOverlay(() => storeCardPicture(image), '生成分享图中').catch(() => null)
      : cardPicture(DEFAULT_CARD)
    if (!picture) return showToast('生成分享图片失败')
    await sendToChat(shareData, shared, picture).catch(reportFailure)
  }

  async function shareToChat(shareData: ShareData = {}, shared: SharedObject = {}) {
    if (busy.value) return
    busy.value = true
    await share(shareData, shared).finally(() => (busy.value = false))
  }

  return { busy, shareToChat }
}
