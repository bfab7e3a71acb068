import { useUnsaved } from '@/composables/forms/useUnsaved'
import { useMediaUploader, type UploaderSettings } from '@/composables/upload/mediaUploader'
import { toUploadedFile } from '@/composables/upload/uploadEntries'
import { isUploading, pendingUploads } from '@/composables/upload/uploadState'
import { showToast, withOverlay } from '@/core/feedback'

const SETTINGS: UploaderSettings = {
  accept: 'media',
  businessType: 'public',
  capture: ['album', 'camera'],
  disabled: false,
  maxCount: 40,
  videoMaxSize: 300,
  maxDuration: 60,
  compressed: true,
}

/** Lets the user choose pictures or a video, and answers those that have been uploaded once all are. */
export function useIntroductionUpload() {
  const ignore = () => {}
  const listener = { change: ignore, success: ignore, fail: ignore, remove: ignore }
  const { entries, handleChoose, remove } = useMediaUploader(SETTINGS, listener)
  // Asks before "back" breaks off an upload.
  useUnsaved(() => null)

  return async function upload() {
    await handleChoose()
    if (isUploading()) await withOverlay(pendingUploads, '上传中...')
    // All at once, so that nothing is taken twice when a second choice was begun meanwhile.
    const sent = [...entries.value]
    sent.forEach(remove)
    const stored = sent.filter(({ status }) => status === 'success')
    const failed = sent.length - stored.length
    if (failed) showToast(`${failed}个文件上传失败，请重试`)
    return stored.map(toUploadedFile)
  }
}
