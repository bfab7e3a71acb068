import type { UploadedFile } from '@/api/file'
import { showToast } from '@/core/feedback'
import { saveImageToAlbum } from '@/core/media'
import { fileExtension, isImageUrl, isVideoUrl } from '@/core/oss'
import { releaseLocalFile, shareLocalFile } from '@/platform/files'
import { imageInfo, type LocalFile, type MediaSource } from '@/platform/media'
import { renderToFile } from './canvasJob'
import { logError } from '../start/eventLog'
import { toUploadedFile, useUploadEntries, type UploadEntry, type UploadSuccess } from './uploadEntries'
import {
  askPictureOrVideo,
  compressLargeVideo,
  isCameraCapture,
  MEGABYTE,
  pickLocalFiles,
  type PickKind,
} from './uploadPick'
import { announceUploads } from './uploadState'
import { watermarkPhotos } from './watermark'

/** Called with what was picked; nothing is uploaded before `resolve` is called with true. */
export type BeforeUpload = (pick: {
  files: LocalFile[]
  fileList: UploadedFile[]
  resolve: (goOn: boolean) => void
}) => unknown

export interface UploaderSettings {
  modelValue?: UploadedFile[]
  accept: PickKind
  businessType: string
  capture: MediaSource[]
  disabled: boolean
  maxCount: number
  /** False lets the user pick one file at a time. */
  multiple?: boolean
  /** What the file picker offers. */
  fileTypes?: string
  /** The extensions that are taken, separated by commas; any when empty. */
  formats?: string
  /** Limits in MB; a missing one is none. */
  maxSize?: number
  videoMaxSize?: number
  imageMaxSize?: number
  /** Seconds that a video taken with the camera may last. */
  maxDuration?: number
  compressed: boolean
  beforeUpload?: BeforeUpload
  /** The owner takes removed files out of the list itself. */
  showDelete?: boolean
  watermarkType?: string
  taskNodeName?: string
}

export interface UploaderEvents {
  change: (files: UploadedFile[]) => void
  success: (upload: UploadSuccess) => void
  fail: (error: unknown) => void
  remove: (removed: { file: UploadedFile; index: number }) => void
}

const FALLBACK_VIDEO_SIZE = 50
/** Photos above this are sent as a smaller copy, no side longer than that. */
const LARGE_PHOTO = MEGABYTE
const LONGEST_SIDE = 2560

async function shrinkPhoto({ path, name, size }: LocalFile) {
  const info = await imageInfo(path).catch(() => null)
  if (!info) return null
  const scale = Math.min(1, LONGEST_SIDE / Math.max(info.width, info.height))
  const width = Math.round(info.width * scale)
  const height = Math.round(info.height * scale)
  const draw = (context: CanvasRenderingContext2D, [photo]: HTMLImageElement[]) =>
    context.drawImage(photo!, 0, 0, width, height)
  const [, copy = null] = await renderToFile({ name, width, height, images: [path], draw })
  if (!copy || copy.size < size) return copy
  releaseLocalFile(copy.path)
  return null
}

/** The user may be asked first; the upload does not wait for the answer. */
async function keepInAlbum({ path }: LocalFile) {
  shareLocalFile(path)
  await saveImageToAlbum(path, false).catch(() => {})
  releaseLocalFile(path)
}

/** Picks files, checks and prepares them, and uploads each by itself into the list. */
export function useMediaUploader(settings: Readonly<UploaderSettings>, events: UploaderEvents) {
  const list = useUploadEntries(settings, { ...events, fail })
  const { entries } = list
  announceUploads(() => (settings.disabled ? [] : entries.value))

  /** Texts are for the user, errors for the event log. */
  function fail(error: unknown) {
    if (typeof error === 'string') showToast(error)
    void logError('Upload:error__tessera-interior-frontend', error)
    events.fail(error)
  }

  async function watermark(files: LocalFile[]) {
    const photos = files.filter(({ path, name }) => isCameraCapture(path, settings.capture) && isImageUrl(name))
    if (!settings.watermarkType || !photos.length) return files
    const drawn = await watermarkPhotos(photos, settings.watermarkType, settings.taskNodeName)
    return files.map((file) => drawn[photos.indexOf(file)] ?? file)
  }

  function mayGoOn(files: LocalFile[]) {
    const { beforeUpload } = settings
    if (!beforeUpload) return true
    const fileList = entries.value.map(toUploadedFile)
    return new Promise<boolean>((resolve) => beforeUpload({ files, fileList, resolve }))
  }

  function isAllowed({ name }: LocalFile) {
    const formats = settings.formats?.toLowerCase().split(',').filter(Boolean) ?? []
    if (!formats.length || formats.includes(fileExtension(name).toLowerCase())) return true
    showToast(`请选择${formats.join('、')}格式的文件`)
    return false
  }

  function isWithinLimit({ name, size }: LocalFile) {
    const isVideo = isVideoUrl(name)
    const isImage = isImageUrl(name)
    const limit = isVideo
      ? settings.videoMaxSize || FALLBACK_VIDEO_SIZE
      : isImage
        ? settings.imageMaxSize
        : settings.maxSize
    if (!limit || size <= limit * MEGABYTE) return true
    showToast(isVideo || isImage ? `请上传${limit}M以内的${isVideo ? '视频' : '图片'}` : '文件大小超出了限制')
    return false
  }

  /** Those that there is room for. */
  function fitting(files: LocalFile[]) {
    const { maxCount } = settings
    const room = Math.max(maxCount - entries.value.length, 0)
    if (files.length > room) showToast(`最多上传${maxCount}个文件，已保留前${maxCount}个`)
    return files.slice(0, room)
  }

  async function take(picked: LocalFile[], kind: PickKind) {
    const captured = picked.findIndex(({ path }) => isCameraCapture(path, settings.capture))
    const files = await watermark(picked)
    if (captured >= 0) void keepInAlbum(files[captured]!)
    const taken = (await mayGoOn(files)) ? fitting(files.filter(isAllowed).filter(isWithinLimit)) : []
    for (const { path } of files.filter((file) => !taken.includes(file))) releaseLocalFile(path)
    for (const file of taken) {
      const isLarge = kind !== 'all' && file.size > LARGE_PHOTO && /\.jpe?g$/i.test(file.name)
      void list.add(file, settings.businessType, settings.compressed && isLarge ? () => shrinkPhoto(file) : undefined)
    }
  }

  /** One that is too large is refused before the phone takes pains to compress it. */
  async function prepareVideo(video: LocalFile) {
    const limit = settings.videoMaxSize
    if (!limit || video.size <= limit * MEGABYTE) return [await compressLargeVideo(video)]
    releaseLocalFile(video.path)
    fail(`视频大小不能超过${limit}M`)
    return []
  }

  async function pick(kind: PickKind) {
    const count = settings.multiple === false ? 1 : settings.maxCount - entries.value.length
    const files = await pickLocalFiles(kind, { ...settings, count })
    if (kind === 'image' || kind === 'all') return files
    const prepared: LocalFile[] = []
    for (const file of files) {
      const isVideo = kind === 'video' || isVideoUrl(file.name)
      prepared.push(...(isVideo ? await prepareVideo(file) : [file]))
    }
    return prepared
  }

  /** The album shows pictures and videos together; the camera takes either. */
  const kindToPick = () =>
    settings.accept === 'media' && settings.capture.includes('camera') ? askPictureOrVideo() : settings.accept

  async function handleChoose() {
    if (settings.disabled) return
    if (entries.value.length >= settings.maxCount) return showToast(`最多上传${settings.maxCount}个文件`)
    const kind = await kindToPick()
    if (!kind) return
    try {
      const files = await pick(kind)
      if (files.length) await take(files, kind)
    } catch (error) {
      fail(error)
    }
  }

  function remove(entry: UploadEntry) {
    const removed = { file: toUploadedFile(entry), index: entries.value.indexOf(entry) }
    if (!settings.showDelete) list.remove(entry)
    events.remove(removed)
  }

  return { entries, handleChoose, retry: list.retry, remove }
}
