import { onBeforeUnmount, reactive, ref, watch } from 'vue'
import type { UploadedFile } from '@/api/file'
import { fileExtension } from '@/core/oss'
import { releaseLocalFile } from '@/platform/files'
import type { LocalFile } from '@/platform/media'
import { newObjectKey, putObject } from './upload'

/** A file of a list on the screen, stored or on its way. */
export interface UploadEntry extends Required<UploadedFile> {
  /** Shown on a failed file. */
  error: string
  /** The list's owner has been told of the file. */
  isReported: boolean
  /** Makes a smaller copy for the way. */
  shrink?: () => Promise<LocalFile | null>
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

/** Files on their way. They outlive the list that shows them: one that is built anew takes them over. */
const travelling = new Map<number, UploadEntry>()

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
  else Object.assign(entry, { status: 'success', percent: 100, url: entry.path })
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
  const entries = ref<UploadEntry[]>([])
  let isAlive = true

  function report() {
    for (const entry of entries.value) entry.isReported = true
    listener.change(entries.value.map(toUploadedFile))
  }

  async function follow(entry: UploadEntry) {
    const [error, stored] = await entry.transfer!
    if (!isAlive || !entries.value.some(({ uid }) => uid === entry.uid) || !travelling.delete(entry.uid)) return
    if (error) return listener.fail(error)
    report()
    listener.success({ file: toUploadedFile(entry), ...stored })
  }

  function send(entry: UploadEntry) {
    Object.assign(entry, { status: 'loading', percent: 0, error: '' })
    travelling.set(entry.uid, entry)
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
  }

  function rebuild(files: UploadedFile[]) {
    const known = [...entries.value]
    const take = (file: UploadedFile) => {
      const index = known.findIndex((entry) => entry.path === keyOf(file) && (!file.uid || entry.uid === file.uid))
      if (index >= 0) return known.splice(index, 1)[0]!
      const underWay = travelling.get(file.uid ?? 0)
      if (underWay) void follow(underWay)
      return underWay ?? toEntry(owner.disabled ? { ...file, status: 'success' } : file)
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
