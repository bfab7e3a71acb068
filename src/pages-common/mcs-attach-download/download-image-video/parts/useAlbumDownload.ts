/*
 * Keeps a list of pictures with their selection and saves the selected ones to the phone's album.
 * A run marks its whole queue as waiting, then takes each picture through download, album and
 * release of the local file before it starts the next. The `running` flag guards against a second
 * run and freezes the selection; disposal of the scope ends the queue early.
 */
import { computed, onScopeDispose, reactive, ref } from 'vue'
import { wait } from '@/core/clock'
import { showModalDialog, showToast, withOverlay, wordsOf } from '@/core/feedback'
import { saveImageToAlbum } from '@/core/media'
import { downloadFile } from '@/platform/http'
import { releaseLocalFile } from '@/platform/files'
import { openAppSettings } from '@/platform/runtime'

export interface AlbumDownloadItem {
  id: number
  url: string
  /** Percent of the running download. */
  progress: number
  downloadStatus: 'undo' | 'waiting' | 'downloading' | 'success'
  /** Why the last attempt failed. */
  failure: string
}

const PAUSE_MS = 300
const END_PAUSE_MS = 500

async function fetchPicture(item: AlbumDownloadItem) {
  // Only a rejected request lands in this catch; an answer such as 404 resolves and is told apart
  // by its status below.
  const answer = await downloadFile({ url: item.url, onProgress: (percent) => (item.progress = percent) }).catch(() => {
    throw new Error('下载失败，请检查网络连接')
  })
  if (answer.statusCode !== 200) throw new Error(`下载失败，状态码: ${answer.statusCode}`)
  return answer.path
}

function askForAlbum() {
  showModalDialog({
    title: '提示',
    content: '需要相册权限才能保存图片，请在设置中开启权限',
    showCancel: false,
    confirmText: '去设置',
    confirm: () => void openAppSettings().catch(() => showToast('请在手机的系统设置中开启相册权限')),
  })
}

function reasonOf(error: unknown) {
  const text = error instanceof Error ? error.message : String(error ?? '')
  // Cancelling is checked first, so it never leads to the settings dialog.
  if (text.includes('cancel')) return '已取消保存'
  const deniedBySystem = text.includes('deny') || text.includes('denied')
  if (deniedBySystem) askForAlbum()
  // A text with '未授权' gets the same words as a refusal by the system, but opens no dialog.
  return deniedBySystem || text.includes('未授权') ? '需要相册权限' : wordsOf(error, '保存失败，请重试')
}

/** Saves chosen pictures to the album one after the other; one that fails does not stop the others. */
export function useAlbumDownload(addresses: string[]) {
  // The Set drops repeated addresses, so a url identifies one item in the selection and the queue.
  const items = reactive(
    [...new Set(addresses)].map<AlbumDownloadItem>((url, index) => ({
      id: index + 1,
      url,
      progress: 0,
      downloadStatus: 'undo',
      failure: '',
    })),
  )
  const selected = ref(items.map(({ url }) => url))
  const running = ref(false)
  // Set once the scope is disposed; read between pictures and before the closing toast.
  let left = false

  const idle = computed(() => items.filter(({ downloadStatus }) => downloadStatus === 'undo'))
  // An empty list doesn't count as fully selected, though `every` alone would say so.
  const allSelected = computed(
    () => idle.value.length > 0 && idle.value.every(({ url }) => selected.value.includes(url)),
  )

  function toggle({ url }: AlbumDownloadItem) {
    if (running.value) return
    selected.value = selected.value.includes(url)
      ? selected.value.filter((other) => other !== url)
      : [...selected.value, url]
  }

  function toggleAll() {
    if (!running.value) selected.value = allSelected.value ? [] : idle.value.map(({ url }) => url)
  }

  async function save(item: AlbumDownloadItem) {
    item.downloadStatus = 'downloading'
    try {
      const path = await fetchPicture(item)
      await wait(PAUSE_MS)
      // The local copy is released whether or not the album took it, and only after the album is
      // done with it.
      await saveImageToAlbum(path, false).finally(() => releaseLocalFile(path))
      item.downloadStatus = 'success'
      await wait(PAUSE_MS)
    } catch (error) {
      // The error ends here, which lets the loop in `download` go on to the next picture.
      item.downloadStatus = 'undo'
      item.failure = reasonOf(error)
      showToast(item.failure)
    }
  }

  async function download() {
    if (running.value) return
    if (!selected.value.length) return showToast('请选择要下载的图片')
    running.value = true
    // Not awaited: the overlay covers the first 500 ms while the queue already runs.
    void withOverlay(() => wait(END_PAUSE_MS), '下载中...')
    // Follows the order of selection: with a and b, deselecting a and choosing it again gives b,
    // a.
    const queue = selected.value.map((url) => items.find((item) => item.url === url)!)
    for (const item of queue) Object.assign(item, { downloadStatus: 'waiting', progress: 0, failure: '' })
    // A picture already under way when the page is left is still finished; those after it aren't
    // begun.
    for (const item of queue) if (!left) await save(item)
    await wait(END_PAUSE_MS)
    if (!left) showToast('下载完成')
    // Makes saved pictures selectable again, since `idle` only counts 'undo'; the failures stay
    // until an item is queued again.
    for (const item of items) item.downloadStatus = 'undo'
    selected.value = []
    running.value = false
  }

  onScopeDispose(() => (left = true))

  return { items, selected, running, allSelected, toggle, toggleAll, download }
}
