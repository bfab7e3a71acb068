/*
 * Runs the album download against a mocked HTTP layer and the test phone, whose recorded calls and
 * prepared answers stand in for the album. Fake timers skip the pauses between pictures, so a run
 * has to be started first and the timers advanced before it is awaited.
 */
import { effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { showToast } from '@/core/feedback'
import { phone } from '@/platform/shell'
import { useAlbumDownload } from './useAlbumDownload'

vi.mock(import('@/core/feedback'), async (original) => ({ ...(await original()), showToast: vi.fn() }))
vi.mock(import('@/platform/http'), async (original) => ({
  ...(await original()),
  // The address itself picks the outcome: 'offline' rejects, 'gone' resolves with 404, others
  // yield a local path.
  downloadFile: async ({ url }) => {
    if (url === 'offline') throw new Error('downloadFile:fail')
    return url === 'gone' ? { statusCode: 404, path: '' } : { statusCode: 200, path: `local/${url}` }
  },
}))

/**
 * The composable registers a dispose hook, which needs an active effect scope.
 */
const open = (addresses: string[]) => effectScope().run(() => useAlbumDownload(addresses))!
const toasts = () => vi.mocked(showToast).mock.calls.map(([text]) => text)
const saved = () => phone.calls.filter(({ name }) => name === 'saveToAlbum').map(({ args }) => args[0])

beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(showToast).mockClear()
  phone.calls.length = 0
  phone.answers = { hasPermission: true, saveToAlbum: undefined }
  // Vitest runs the function returned here after each test.
  return () => vi.useRealTimers()
})

it('saves the others when one picture fails, each address once', async () => {
  const { items, selected, running, download } = open(['a', 'gone', 'b', 'offline', 'a'])
  const run = download()
  // The second call returns at once because the first has set `running` before its first await;
  // otherwise pictures would be saved twice.
  void download()
  // Read before any timer runs: the first picture is already under way, and the repeated 'a' has
  // no item of its own.
  expect(items.map(({ downloadStatus }) => downloadStatus)).toEqual(['downloading', 'waiting', 'waiting', 'waiting'])
  await vi.runAllTimersAsync()
  await run
  expect(saved()).toEqual(['local/a', 'local/b'])
  expect(toasts()).toEqual(['下载失败，状态码: 404', '下载失败，请检查网络连接', '下载完成'])
  // Failures outlast the run, while the states are reset.
  expect(items.map(({ failure }) => !!failure)).toEqual([false, true, false, true])
  expect([items.every(({ downloadStatus }) => downloadStatus === 'undo'), selected.value, running.value]).toEqual([
    true,
    [],
    false,
  ])
})

it.each([
  ['saveImageToPhotosAlbum:fail auth deny', '需要相册权限'],
  ['saveImageToPhotosAlbum:fail cancel', '已取消保存'],
])('tells why the album did not take a picture: %s', async (failure, text) => {
  phone.answers.saveToAlbum = new Error(failure)
  void open(['a']).download()
  await vi.runAllTimersAsync()
  // The closing toast also follows a run in which nothing was saved.
  expect(toasts()).toEqual([text, '下载完成'])
})

it('chooses among the pictures', () => {
  const { items, selected, allSelected, toggle, toggleAll } = open(['a', 'b'])
  expect(allSelected.value).toBe(true)
  toggle(items[0]!)
  expect([selected.value, allSelected.value]).toEqual([['b'], false])
  // The first call selects both, as one was missing; the second clears them.
  toggleAll()
  toggleAll()
  expect([selected.value, allSelected.value]).toEqual([[], false])
})
