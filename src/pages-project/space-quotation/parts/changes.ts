import { showToast } from '@/core/feedback'
import type { ApiResponse } from '@/core/rest'

const underWay = new Set<Promise<boolean>>()

/** Saves what was changed in place while the user goes on; whoever has refused it has told so. */
export async function saveChange(call: Promise<ApiResponse>, saved?: () => unknown) {
  const isSaved = call.then(
    ({ status }) => status,
    () => false,
  )
  underWay.add(isSaved)
  if (await isSaved) {
    showToast('修改成功')
    saved?.()
  }
  underWay.delete(isSaved)
}

/** Once all that was changed has arrived: whether the server has taken it. */
export const changesSaved = async () => (await Promise.all(underWay)).every((isSaved) => isSaved)
