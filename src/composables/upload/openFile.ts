import type { UploadedFile } from '@/api/file'
import { openInBrowser, previewDocument } from '@/core/device'
import { downloadToAlbum } from '@/core/media'
import { push } from '@/core/navigation'
import { buildOssUrl, isImageUrl, isVideoUrl, type OssUrlOptions } from '@/core/oss'
import { previewImages } from '@/core/preview'

/** Any record of a file: a stored one has an object key, one on its way only its local address. */
export type FileRecord = Partial<UploadedFile>

type Look = Pick<OssUrlOptions, 'process' | 'isDefault'>

interface Opening extends Look {
  /** The player offers no way to save the video. */
  keepsOnline?: boolean
}

const VIDEO_WIDTH = 750

const fileKey = ({ path, ossKey, url }: FileRecord) => path || ossKey || url || ''

export const isPicture = (file: FileRecord) => isImageUrl(fileKey(file))
export const isVideo = (file: FileRecord) => isVideoUrl(fileKey(file))

/** Where the file can be seen now. */
export function fileAddress(file: FileRecord, look: Look = {}) {
  const isStored = !file.status || file.status === 'success'
  return buildOssUrl({ path: isStored ? fileKey(file) : file.url, ...look })
}

/** The video's picture after its first second; a height of 0 keeps its shape. */
export function videoPoster(file: FileRecord, width = 0, height = 0) {
  const address = fileAddress(file)
  const separator = address.includes('?') ? '&' : '?'
  return `${address}${separator}x-oss-process=video/snapshot,t_1000,f_jpg,w_${width},h_${height},m_fast`
}

/** Pictures open full screen among those beside them, videos in the player, everything else in the document preview. */
export function openFile(file: FileRecord, beside: FileRecord[] = [file], { keepsOnline, ...look }: Opening = {}) {
  if (isPicture(file)) {
    const urls = beside.filter(isPicture).map((picture) => fileAddress(picture, look))
    return previewImages({ current: fileAddress(file, look), urls })
  }
  if (isVideo(file)) {
    const url = fileAddress(file, { process: VIDEO_WIDTH })
    return push('video-detail', { url, poster: videoPoster(file), isPc: keepsOnline ? '1' : undefined })
  }
  return previewDocument(fileAddress(file), file.name)
}

export const openFileInBrowser = (file: FileRecord) => openInBrowser(fileAddress(file))

export const savePicture = (file: FileRecord) => downloadToAlbum(fileAddress(file, { isDefault: true }), file.name)
