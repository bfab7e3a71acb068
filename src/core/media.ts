import { saveToAlbum } from '@/platform/album'
import { releaseLocalFile } from '@/platform/files'
import { downloadFile } from '@/platform/http'
import { pickImages, pickVideo, type MediaSource } from '@/platform/media'
import { openAppSettings } from '@/platform/runtime'
import { AndroidPermission, promptPermissionSettings, requestAndroidPermission } from './device'
import { showModalDialog, showToast, withOverlay, wordsOf } from './feedback'

/** Videos from a site may take a while. */
const LONG_MS = 600_000

const textOf = (error: unknown) => (error instanceof Error ? error.message : String(error ?? ''))

type MediaKind = '图片' | '视频'

const mayFillAlbum = (kind: MediaKind = '图片') =>
  requestAndroidPermission(
    AndroidPermission.WRITE_EXTERNAL_STORAGE,
    `用于将${kind}保存到您的手机相册，便于收藏与分享。`,
  )

/** Puts a local picture, or a video, into the phone's album; rejects when it is not there in the end. */
export async function saveImageToAlbum(path: string, hasToast = true, kind?: MediaKind) {
  const tell = (text: string) => hasToast && showToast(text)
  if (!path) {
    tell('文件路径无效')
    throw new Error('文件路径无效')
  }
  if (!(await mayFillAlbum(kind))) throw new Error('用户未授权相册写入权限')
  try {
    await saveToAlbum(path)
  } catch (error) {
    tell(`保存图片失败：${wordsOf(error, '请重试')}`)
    throw error
  }
  tell('保存成功')
}

/** Lets who once refused the album allow it now; answers whether that was the reason. */
function offerSettings(error: unknown, content: string) {
  const isDenied = /deny|denied/.test(textOf(error))
  if (isDenied) {
    showModalDialog({
      title: '提示',
      content,
      cancelText: '不授权',
      cancelColor: '#999',
      confirmText: '去授权',
      confirmColor: '#f94218',
      confirm: () => void openAppSettings().catch(() => showToast('请在手机的系统设置中打开授权')),
    })
  }
  return isDenied
}

/** The same for a picture that the app has drawn. */
export async function keepDrawnPicture(path: string) {
  try {
    await saveImageToAlbum(path, false)
    return true
  } catch (error) {
    offerSettings(error, '若点击不授权，将无法使用保存图片功能')
    return false
  }
}

/** Downloads a picture or a video into the album, and tells how that went. */
export async function downloadMedia(url: string, kind: MediaKind) {
  if (!(await mayFillAlbum(kind))) return
  const download = await withOverlay(() => downloadFile({ url, timeout: LONG_MS }), '下载中').catch(() => null)
  if (!download) return showToast('下载失败')
  if (!download.path) return showToast('资源格式错误，请联系管理员')
  try {
    await saveToAlbum(download.path)
    showToast('保存成功')
  } catch (error) {
    if (!offerSettings(error, '若点击不授权，将无法使用保存图像功能')) showToast('保存失败')
  } finally {
    releaseLocalFile(download.path)
  }
}

/** Puts a picture that is shown into the album, wherever it comes from, and tells the outcome. */
export async function downloadToAlbum(url: string, name?: string) {
  if (/^(blob|data):/.test(url)) return saveImageToAlbum(url).catch(() => {})
  const { path } = await withOverlay(() => downloadFile({ url, name }), '下载中...').catch(() => ({ path: '' }))
  if (!path) return showToast('下载失败，请检查网络连接')
  await saveImageToAlbum(path).catch(() => {})
  releaseLocalFile(path)
}

/** Puts pictures from the web into the album, all at once; answers how many are there in the end. */
export async function downloadAllToAlbum(urls: string[]) {
  if (!(await mayFillAlbum())) return 0
  const save = async (url: string) => {
    const { path } = await downloadFile({ url })
    if (!path) return false
    await saveToAlbum(path).finally(() => releaseLocalFile(path))
    return true
  }
  const saved = await Promise.all(urls.map((url) => save(url).catch(() => false)))
  return saved.filter(Boolean).length
}

async function pick(source: MediaSource | 'video', count: number) {
  return source === 'video' ? [await pickVideo({ sources: ['album'] })] : pickImages({ sources: [source], count })
}

const PICK_REASON = '用于让您从手机相册中选择图片 / 视频，或调用摄像头拍摄。'

/** Local paths of pictures, or of one video from the album; none when the user changes their mind. */
export async function chooseImages(
  source: MediaSource | 'video' = 'album',
  count = 1,
  reason = PICK_REASON,
): Promise<string[]> {
  const permission = source === 'camera' ? AndroidPermission.CAMERA : AndroidPermission.READ_EXTERNAL_STORAGE
  if (!(await requestAndroidPermission(permission, reason))) throw new Error('用户未授权相关权限')
  try {
    return (await pick(source, count)).map(({ path }) => path)
  } catch (error) {
    const text = textOf(error)
    if (text.includes('chooseImage:fail cancel')) showToast('用户取消了图片选择')
    if (text.includes('chooseImage:fail No Permission')) promptPermissionSettings(permission)
    return []
  }
}
