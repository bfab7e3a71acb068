import type { PopupFile, PopupJump } from '@/api/popup'
import { AndroidPermission, copyText, requestAndroidPermission } from '@/core/device'
import { askUser, showToast, withOverlay } from '@/core/feedback'
import { isWebAddress } from '@/core/hosts'
import { saveImageToAlbum } from '@/core/media'
import { openPath, push } from '@/core/navigation'
import { buildOssUrl } from '@/core/oss'
import { saveToAlbum } from '@/platform/album'
import { releaseLocalFile } from '@/platform/files'
import { downloadFile } from '@/platform/http'
import { openAppSettings } from '@/platform/runtime'
import { launchMiniProgram } from '@/platform/wechat'

const PICTURES = /^(jpe?g|png|gif|webp|bmp)$/i
const VIDEOS = /^(mp4|avi|mov|wmv|flv|mkv|webm|m3u8)$/i
const VIDEO_REASON = '用于将视频保存到您的手机相册，便于收藏与分享。'

/** Only pages that the app has, and web pages, can be opened. */
export async function openPopupJump({ jumpType, mpAppid, mpPath = '', envVersion, h5Url = '' }: PopupJump) {
  if (jumpType === 'H5') return isWebAddress(h5Url) && push('h5', { url: h5Url })
  if (mpAppid === undefined) return openPath(mpPath)
  // Where there is no WeChat nothing happens.
  return launchMiniProgram({ id: mpAppid, path: mpPath, type: envVersion === 'trial' ? 2 : 0 }).catch(() => {})
}

const addressOf = ({ fullPath, ossKey }: PopupFile) => buildOssUrl({ path: fullPath || ossKey, isDefault: true })

async function saveVideo(path: string) {
  if (!(await requestAndroidPermission(AndroidPermission.WRITE_EXTERNAL_STORAGE, VIDEO_REASON))) {
    throw new Error('用户未授权相册写入权限')
  }
  await saveToAlbum(path)
}

async function saveMedia(file: PopupFile) {
  const { path, statusCode } = await downloadFile({ url: addressOf(file) })
  if (statusCode !== 200) throw new Error(`下载失败,状态码: ${statusCode}`)
  const saving = VIDEOS.test(file.suffix ?? '') ? saveVideo(path) : saveImageToAlbum(path, false)
  await saving.finally(() => releaseLocalFile(path))
}

async function explain({ message }: Error) {
  if (!message.includes('auth deny')) return showToast(/[\u4e00-\u9fff]/.test(message) ? message : '下载失败')
  const question = { title: '提示', content: '需要相册权限,请在设置中开启', confirmText: '去设置' }
  if (await askUser(question)) await openAppSettings().catch(() => {})
}

/** Pictures and videos go to the album; of other files the addresses are copied. */
export async function downloadPopupFiles(files: PopupFile[]) {
  const isMedia = ({ suffix = '' }: PopupFile) => PICTURES.test(suffix) || VIDEOS.test(suffix)
  const media = files.filter(isMedia)
  const others = files.filter((file) => !isMedia(file))
  if (media.length) {
    const saving = withOverlay(async () => {
      for (const file of media) await saveMedia(file)
    }, '下载中...')
    await saving.then(() => showToast('已保存到相册'), explain)
  }
  if (others.length) {
    const names = others.map(({ name }) => name || '文件').join('、')
    await copyText({ text: others.map(addressOf).join('\n'), successTips: `${names}链接已复制`, failTips: '复制失败' })
  }
}
