import { AndroidPermission, requestAndroidPermission } from '@/core/device'
import { chooseAction, withOverlay } from '@/core/feedback'
import { releaseLocalFile } from '@/platform/files'
import { compressVideo, pickFiles, pickImages, pickVideo, type LocalFile, type MediaSource } from '@/platform/media'

/** "media" are pictures and videos, "all" any files. */
export type PickKind = 'image' | 'video' | 'media' | 'all'

const PERMISSIONS = [
  [AndroidPermission.CAMERA, '用于让您调用摄像头拍摄。'],
  [AndroidPermission.READ_EXTERNAL_STORAGE, '用于让您从手机相册中选择图片 / 视频。'],
] as const

export const MEGABYTE = 1_048_576
/** In MB; larger videos are compressed on the phone. */
const LARGE_VIDEO = 50

/** Null when the user gives no answer. */
export async function askPictureOrVideo(): Promise<PickKind | null> {
  const choice = await chooseAction(['图片', '视频']).catch(() => null)
  return choice && (choice.tapIndex === 0 ? 'image' : 'video')
}

interface PickOptions {
  capture: MediaSource[]
  count: number
  compressed: boolean
  maxDuration?: number
  /** What the file picker offers: extensions or media types, separated by commas. */
  fileTypes?: string
}

/** Rejects when the user refuses a permission or picks nothing. */
export async function pickLocalFiles(kind: PickKind, options: PickOptions) {
  const { capture, count, compressed, maxDuration, fileTypes } = options
  for (const [permission, reason] of PERMISSIONS) {
    if (!(await requestAndroidPermission(permission, reason))) throw new Error('用户未授权相关权限')
  }
  if (kind === 'all') return pickFiles({ count, accept: fileTypes })
  if (kind === 'media') return pickFiles({ count, accept: 'image/*,video/*' })
  if (kind === 'image') return pickImages({ sources: capture, count })
  return [await pickVideo({ sources: capture, compressed, maxDuration })]
}

/** The size stays the one before; a phone that can't compress uploads the video as it is. */
export async function compressLargeVideo(video: LocalFile): Promise<LocalFile> {
  if (video.size <= LARGE_VIDEO * MEGABYTE) return video
  const path = await withOverlay(() => compressVideo(video.path).catch(() => video.path), '视频压缩中...')
  if (path !== video.path) releaseLocalFile(video.path)
  return { ...video, path }
}

/** Whether a picked file was just taken with the camera. */
export const isCameraCapture = (path: string, capture: MediaSource[]) =>
  (capture.length === 1 && capture[0] === 'camera') ||
  path.includes('/camera/') ||
  /^file:\/\/media\/photo\//i.test(path)
