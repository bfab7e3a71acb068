import { onBeforeUnmount, reactive, ref, watch } from 'vue'
import type { UploadedFile } from '@/api/file'
import { navigation, type PageEntry } from '@/core/navigation'
import { fileExtension } from '@/core/oss'
import { releaseLocalFile } from '@/platform/files'
import type { LocalFile } from '@/platform/media'
import { usePage } from '../page/usePage'
import { newObjectKey, putObject } from './upload'
import { isListed } from './uploadState'

/** A file of a list on the screen, stored or on its way. */
export interface UploadEntry extends Required<UploadedFile> {
  /** Shown on a failed file. */
  error: string
  /** The list's owner has been told of the file. */
  isReported: boolean
  /** Makes a smaller copy for the way. */
  shrink?: () => Promise<LocalFile | null>
  /** Until a list's owner has been told how it ended. */
  transfer?: ReturnType<typeof putObject>
}

export interface UploadSuccess {
  file: UploadedFile
  response: unknown
  formData: { key: string }
}

interface Listener {
  change: (files: UploadedFile[]) => void
  success: (upload: UploadSuccess) => void
  fail: (error: Error) => void
}

/** Records keep their files' `uid`, so numbers of an earlier run of the app must not come again. */
let lastUid = Date.now()

/**
 * Files whose list's owner does not know them to be stored, with the page of that list. They outlive the list: one
 * that is built anew takes them over.
 */
const unsettled = new Map<number, { entry: UploadEntry; page: PageEntry }>()

const keyOf = (file: Partial<UploadedFile>) => file.path || file.ossKey || ''

const dotted = (extension: string) => extension && `.${extension}`

function toEntry(file: Partial<UploadedFile>): UploadEntry {
  const path = keyOf(file)
  // Nobody carries it any more: the app was closed meanwhile.
  const isLost = file.status === 'loading'
  const status = isLost ? 'fail' : file.status || 'success'
  return reactive({
    name: file.name ?? '',
    suffix: file.suffix || dotted(fileExtension(path)),
    size: file.size ?? 0,
    url: file.url || path,
    path,
    ossKey: path,
    uid: file.uid || ++lastUid,
    status,
    percent: file.percent ?? 0,
    error: status === 'fail' ? '上传失败' : '',
    isReported: true,
  })
}

export const toUploadedFile = (entry: UploadEntry): UploadedFile => ({
  name: entry.name,
  suffix: entry.suffix,
  size: entry.size,
  url: entry.url || entry.path,
  path: entry.path,
  ossKey: entry.ossKey,
  uid: entry.uid,
  status: entry.status,
  percent: entry.percent || 100,
})

/** The phone need not keep the file any longer. */
function letGo(entry: UploadEntry) {
  if (entry.url !== entry.path) releaseLocalFile(entry.url)
  entry.url = entry.path
}

function forget(entry: UploadEntry) {
  unsettled.delete(entry.uid)
  letGo(entry)
}

/** Once its page has closed, nobody can send a file again. */
function forgetLeft() {
  const alive = [...navigation.stack, ...navigation.restingTabs]
  for (const { entry, page } of unsettled.values()) {
    if (entry.status !== 'loading' && !alive.includes(page)) forget(entry)
  }
}
watch(() => [navigation.stack, navigation.restingTabs], forgetLeft)

async function carry(entry: UploadEntry) {
  const copy = await entry.shrink?.()
  if (copy) entry.size = copy.size
  const outcome = await putObject({
    source: { path: copy?.path ?? entry.url, name: entry.name },
    key: entry.path,
    onProgress: (percent) => (entry.percent = percent),
  })
  if (copy) releaseLocalFile(copy.path)
  if (outcome[0]) Object.assign(entry, { status: 'fail', error: '上传失败' })
  else letGo(Object.assign(entry, { status: 'success', percent: 100 }))
  forgetLeft()
  return outcome
}

interface Owner {
  /** What the list's owner holds. */
  modelValue?: UploadedFile[]
  /** The files belong to a saved record. It may have been sent while they were on their way: they are stored now. */
  disabled: boolean
}

/**
 * The files of an upload list. Its owner is told of a change when a file has been stored or removed, with every
 * file of the list, those on their way included.
 */
export function useUploadEntries(owner: Readonly<Owner>, listener: Listener) {
  const page = usePage()
  const entries = ref<UploadEntry[]>([])
  let isAlive = true

  function report() {
    for (const entry of entries.value) entry.isReported = true
    listener.change(entries.value.map(toUploadedFile))
  }

  async function follow(entry: UploadEntry) {
    const { transfer } = entry
    const [error, stored] = await transfer!
    if (!isAlive || !entries.value.includes(entry) || entry.transfer !== transfer) return
    entry.transfer = undefined
    if (error) return listener.fail(error)
    unsettled.delete(entry.uid)
    report()
    listener.success({ file: toUploadedFile(entry), ...stored })
  }

  function send(entry: UploadEntry) {
    Object.assign(entry, { status: 'loading', percent: 0, error: '' })
    unsettled.set(entry.uid, { entry, page })
    entry.transfer = carry(entry)
    return follow(entry)
  }

  function add({ path, name, size }: LocalFile, businessType: string, shrink?: UploadEntry['shrink']) {
    const key = newObjectKey(businessType, dotted(fileExtension(name)))
    const entry = reactive({ ...toEntry({ name, size, url: path, path: key }), isReported: false, shrink })
    entries.value.push(entry)
    return send(entry)
  }

  function remove(entry: UploadEntry) {
    entries.value = entries.value.filter(({ uid }) => uid !== entry.uid)
    report()
    if (entry.status === 'fail' && !isListed(entry)) forget(entry)
  }

  function rebuild(files: UploadedFile[]) {
    const known = [...entries.value]
    const take = (file: UploadedFile) => {
      const index = known.findIndex((entry) => entry.path === keyOf(file) && (!file.uid || entry.uid === file.uid))
      if (index >= 0) return known.splice(index, 1)[0]!
      const unsent = unsettled.get(file.uid ?? 0)?.entry
      if (unsent?.transfer) void follow(unsent)
      return unsent ?? toEntry(owner.disabled ? { ...file, status: 'success' } : file)
    }
    const listed = files.map(take)
    // The owner can't have meant files that it does not know of yet.
    const unknown = known.filter(({ isReported, status }) => !isReported && (files.length || status === 'loading'))
    entries.value = [...listed, ...unknown]
  }

  watch(() => [...(owner.modelValue ?? [])], rebuild, { immediate: true })

  onBeforeUnmount(() => {
    if (entries.value.some(({ isReported }) => !isReported)) report()
    isAlive = false
  })

  return { entries, add, retry: send, remove }
}
