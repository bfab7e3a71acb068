import { shallowRef } from 'vue'
import { showToast } from './feedback'
import { currentPage } from './navigation'

/** The pictures shown over the whole screen; drawn by the component `image-viewer`. */
export const preview = shallowRef<{ urls: string[]; start: number } | null>(null)

let release = () => {}

export function closePreview() {
  release()
  preview.value = null
}

/** Shows pictures full screen, beginning with `current` (one of the addresses or an index). "Back" closes them. */
export function previewImages({ current, urls }: { current?: string | number; urls: string[] }) {
  const start = typeof current === 'number' ? current : urls.indexOf(current ?? '')
  if (!urls.length) return showToast('预览图片失败')
  closePreview()
  const hooks = currentPage()?.hooks.backPress
  const onBack = () => {
    closePreview()
    return true
  }
  hooks?.add(onBack)
  release = () => hooks?.delete(onBack)
  preview.value = { urls, start: Math.max(0, start) }
}
