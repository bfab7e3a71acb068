/*
 * Narrows the general media uploader down to a single camera photo. `take` adds a shot, waits for
 * the upload and clears away failures, while the `change` callback keeps `photo` on the newest
 * success.
 */
import { shallowRef } from 'vue'
import type { UploadedFile } from '@/api/file'
import { useMediaUploader } from '@/composables/upload/mediaUploader'
import { pendingUploads } from '@/composables/upload/uploadState'
import { showToast, withOverlay } from '@/core/feedback'

/** One photo that can only come from the camera. Taken again, it replaces the one before. */
export function useCameraPhoto() {
  const photo = shallowRef<UploadedFile>()
  const { entries, handleChoose, remove } = useMediaUploader(
    {
      accept: 'image',
      businessType: 'public',
      capture: ['camera'],
      disabled: false,
      maxCount: Infinity,
      compressed: true,
    },
    {
      // Retakes join the earlier shots in the list, so the last success counts; a failed retake
      // leaves the earlier photo in place.
      change: (files) => (photo.value = files.findLast(({ status }) => status === 'success')),
      success() {},
      fail() {},
      remove() {},
    },
  )

  async function take() {
    await handleChoose()
    await withOverlay(pendingUploads, '正在上传...')
    // Read after the overlay, when the uploads have settled. `filter` makes a list of its own, so
    // removing entries does not disturb the loop.
    const failed = entries.value.filter(({ status }) => status === 'fail')
    failed.forEach(remove)
    if (failed.length) showToast('照片上传失败，请重新拍摄')
  }

  return { photo, take }
}
