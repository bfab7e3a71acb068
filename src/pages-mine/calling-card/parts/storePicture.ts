/*
 * Leads a picture from the camera or album through cropping to the upload. Backing out at any step
 * ends it with undefined, and each local file is released once the step that needed it is over.
 */
import { batchUploadToOss } from '@/composables/upload/upload'
import { chooseAction, showAlert, showModalDialog, withOverlay } from '@/core/feedback'
import { chooseImages } from '@/core/media'
import { releaseLocalFile } from '@/platform/files'

/**
 * Must keep the order of the labels in `storePicture`, since `tapIndex` picks by position: 1 is
 * 从相册选择 and gives 'album'.
 */
const SOURCES = ['camera', 'album'] as const
const PERMISSION_REASON = '便于您从手机相册中选择图片，更换头像。'

const tellFailure = (failure: object) =>
  showModalDialog({
    title: '操作失败',
    cancelText: '确定',
    confirmText: '点击查看',
    confirm: () => showAlert(JSON.stringify(failure)),
  })

/** Lets the user take or choose a picture and crop it; answers its object key once it is stored. */
export async function storePicture(crop: (path: string) => Promise<string | null>) {
  const choice = await chooseAction(['拍照', '从相册选择'], '选择图片').catch(() => null)
  if (!choice) return
  const [photo] = await chooseImages(SOURCES[choice.tapIndex], 1, PERMISSION_REASON).catch(() => [])
  if (!photo) return
  const cropped = await crop(photo)
  // `crop` has to be done with the photo when its promise settles.
  releaseLocalFile(photo)
  if (!cropped) return
  const { successList, failList } = await withOverlay(() => batchUploadToOss({ fileList: [cropped] }))
  releaseLocalFile(cropped)
  // A failed upload is told here and not thrown to the caller.
  if (failList[0]) tellFailure(failList[0])
  return successList[0]?.ossKey
}
