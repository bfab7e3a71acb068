/*
 * Carries out what a popup offers: opening the target of a jump, or saving the files that come
 * with it. A jump leads to a web page, an inner path or a mini program, by its type first and then
 * by whether an app id is given. Files are split by extension: media are downloaded into the album
 * under one overlay, and a failure there is handled before the addresses of the rest are copied.
 */
import type { PopupFile, PopupJump } from '@/api/popup'
import { copyText } from '@/core/device'
import { askUser, showToast, withOverlay, wordsOf } from '@/core/feedback'
import { isWebAddress } from '@/core/hosts'
import { saveImageToAlbum } from '@/core/media'
import { openPath, push } from '@/core/navigation'
import { buildOssUrl } from '@/core/oss'
import { releaseLocalFile } from '@/platform/files'
import { downloadFile } from '@/platform/http'
import { openAppSettings } from '@/platform/runtime'
import { launchMiniProgram } from '@/platform/wechat'

const PICTURES = /^(jpe?g|png|gif|webp|bmp)$/i
const VIDEOS = /^(mp4|avi|mov|wmv|flv|mkv|webm|m3u8)$/i

/** Only pages that the app has, and web pages, can be opened. */
export async function openPopupJump({ jumpType, mpAppid, mpPath = '', envVersion, h5Url = '' }: PopupJump) {
  // When the check fails the result is false and no page is pushed.
  if (jumpType === 'H5') return isWebAddress(h5Url) && push('h5', { url: h5Url })
  if (mpAppid === undefined) return openPath(mpPath)
  // Where there is no WeChat nothing happens.
  return launchMiniProgram({ id: mpAppid, path: mpPath, type: envVersion === 'trial' ? 2 : 0 }).catch(() => {})
}

const addressOf = ({ fullPath, ossKey }: PopupFile) => buildOssUrl({ path: fullPath || ossKey, isDefault: true })

async function saveMedia(file: PopupFile) {
  const { path, statusCode } = await downloadFile({ url: addressOf(file) })
  // A download answered with 404 still resolves, with an empty path, so the status must be checked
  // before saving.
  if (statusCode !== 200) throw new Error(`下载失败,状态码: ${statusCode}`)
  const kind = VIDEOS.test(file.suffix ?? '') ? '视频' : '图片'
  // The local copy is released whether saving succeeds or fails, and the error still reaches the
  // caller.
  await saveImageToAlbum(path, false, kind).finally(() => releaseLocalFile(path))
}

async function explain(error: Error) {
  if (!error.message.includes('auth deny')) return showToast(wordsOf(error, '下载失败'))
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
      // The first failure ends the loop: if the second of three files fails, the first stays saved
      // and the third is not tried.
      for (const file of media) await saveMedia(file)
    }, '下载中...')
    await saving.then(() => showToast('已保存到相册'), explain)
  }
  if (others.length) {
    const names = others.map(({ name }) => name || '文件').join('、')
    await copyText({ text: others.map(addressOf).join('\n'), successTips: `${names}链接已复制`, failTips: '复制失败' })
  }
}
