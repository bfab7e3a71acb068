/*
 * Follows a picture from its address into the album, with download and release replaced and the
 * phone's answers set by the test.
 */
import { expect, it, vi } from 'vitest'
import { releaseLocalFile } from '@/platform/files'
import { downloadFile } from '@/platform/http'
import { phone } from '@/platform/shell'
import { showToast } from './feedback'
import { downloadToAlbum } from './media'

vi.mock('@/platform/http')
vi.mock('@/platform/files')
// Only the toast is replaced; the overlay around the download still runs.
vi.mock(import('./feedback'), async (original) => ({ ...(await original()), showToast: vi.fn() }))

// A blob is saved as it is, without a download, so its 0 plays no part and nothing is released.
it.each([
  ['/bucket/a.jpg', 200, ['local/a.jpg'], '保存成功'],
  ['/bucket/a.jpg', 404, [], '下载失败，请检查网络连接'],
  ['blob:1#/a.jpg', 0, ['blob:1#/a.jpg'], '保存成功'],
])('saves %s, which answers %i, as %j and says "%s"', async (url, statusCode, saved, told) => {
  phone.calls.length = 0
  phone.answers = { hasPermission: true, saveToAlbum: undefined }
  vi.mocked(downloadFile).mockResolvedValue({ statusCode, path: statusCode === 200 ? 'local/a.jpg' : '' })
  await downloadToAlbum(url)
  expect(phone.calls.filter(({ name }) => name === 'saveToAlbum').map(({ args }) => args[0])).toEqual(saved)
  expect(showToast).toHaveBeenLastCalledWith(told)
  // What was downloaded for the album would fill the memory.
  expect(vi.mocked(releaseLocalFile).mock.lastCall).toEqual(statusCode === 200 ? ['local/a.jpg'] : undefined)
  // Otherwise `lastCall` would still hold the first row's path in the second, where nothing is
  // released.
  vi.mocked(releaseLocalFile).mockClear()
})
