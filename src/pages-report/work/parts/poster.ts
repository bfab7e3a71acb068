/*
 * Turns a report's element into a PNG, then either keeps it on the phone or uploads it and shares
 * its address through WeChat. Both ways begin with the same drawing step and end quietly when it
 * yields no file, because that step reports its own error.
 */
import { batchUploadToOss } from '@/composables/upload/upload'
import { elementPicture } from '@/composables/upload/elementPicture'
import { showToast, withOverlay, wordsOf } from '@/core/feedback'
import { keepDrawnPicture } from '@/core/media'
import { buildOssUrl } from '@/core/oss'
import { releaseLocalFile } from '@/platform/files'
import { shareToWechat } from '@/platform/wechat'

/** The report as a picture. */
async function draw(sheet: HTMLElement, title: string) {
  const [error, file] = await withOverlay(() => elementPicture(sheet, `${title}_${Date.now()}.png`))
  if (error) showToast('图片生成失败，请重试')
  return file
}

export async function savePoster(sheet: HTMLElement, title: string) {
  const file = await draw(sheet, title)
  if (!file) return
  if (await keepDrawnPicture(file.path)) showToast('保存成功')
  releaseLocalFile(file.path)
}

export async function sharePoster(sheet: HTMLElement, title: string) {
  const file = await draw(sheet, title)
  if (!file) return
  const upload = { fileList: [file.path], businessType: 'pages-report/workDetail', fileName: file.name }
  const { successList } = await withOverlay(() => batchUploadToOss(upload))
  // Sharing works with the uploaded copy's address, so the local file can go as soon as the upload
  // has answered, even when the answer holds no stored file.
  releaseLocalFile(file.path)
  const path = successList[0]?.ossKey
  if (!path) return showToast('图片上传失败，请重试')
  try {
    await shareToWechat({ type: 'image', title, image: buildOssUrl({ path }) })
    showToast('分享成功')
  } catch (failure) {
    showToast(`分享失败${wordsOf(failure)}`)
  }
}
