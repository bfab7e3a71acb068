import { shallowRef } from 'vue'
import { releaseLocalFile, shareLocalFile } from '@/platform/files'
import { showToast } from './feedback'

/** The pictures shown over the whole screen; drawn by the component `image-viewer`. */
export const preview = shallowRef<{ urls: string[]; start: number } | null>(null)

export function closePreview() {
  preview.value?.urls.forEach(releaseLocalFile)
  preview.value = null
}

/** Shows pictures full screen, beginning with `current`: one of the addresses or an index. */
export function previewImages({ current, urls }: { current?: string | number; urls: string[] }) {
  if (!urls.length) return showToast('预览图片失败')
  closePreview()
  // A photo may have been stored before the user gets to it.
  urls.forEach(shareLocalFile)
  const start = typeof current === 'number' ? current : urls.indexOf(current ?? '')
  preview.value = { urls, start: Math.max(0, start) }
}
