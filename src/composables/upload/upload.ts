import type { UploadedFile } from '@/api/file'
import { getUploadFormData } from '@/api/ossCredentials'
import { envConfig } from '@/core/config'
import { formatDate } from '@/core/date'
import { fileExtension, randomFileName } from '@/core/oss'
import { outcomeOf, type Outcome } from '@/core/outcome'
import { onceASession } from '@/core/session'
import { uploadFile, type HttpAnswer } from '@/platform/http'
import { logUploadError } from '../start/eventLog'

interface Upload {
  /** A file on this phone. */
  source: { path: string; name?: string }
  key: string
  /** In bytes; the storage service refuses more. */
  maxSize?: number
  onProgress?: (percent: number) => void
}

interface Stored {
  response: HttpAnswer
  /** The form's fields without those that let others upload. */
  formData: { key: string }
}

/** The storage service answered, and its answer is no. */
class UploadRefused extends Error {}

/** More than a browser sends at once would wait in it, and be taken for broken off where the connection is slow. */
const queue = onceASession(() => ({ free: 4, waiting: [] as (() => void)[] }))

/** What still waits when its session ends is not sent. */
async function inTurn<T>(work: () => Promise<T>) {
  const own = queue()
  if (own.free) own.free--
  else await new Promise<void>((resolve) => own.waiting.push(resolve))
  try {
    if (own !== queue()) throw new Error('uploadFile:fail left')
    return await work()
  } finally {
    const next = own.waiting.shift()
    if (next) next()
    else own.free++
  }
}

async function send({ source, key, maxSize, onProgress }: Upload): Promise<Stored> {
  const fields = { key, ...(await getUploadFormData(maxSize)) }
  const response = await uploadFile({ url: envConfig.ossUrl, fields, file: source, onProgress })
  if (response.statusCode !== 200) throw new UploadRefused(`上传错误:${JSON.stringify(response)}`)
  return { response, formData: { key } }
}

/** Sends a local file to the object storage. It never rejects. */
export const putObject = (upload: Upload): Promise<Outcome<Stored>> => outcomeOf(inTurn(() => send(upload)))

/** Where the files of a kind of record are stored: a key of its own for every call. */
export const newObjectKey = (businessType: string, suffix: string) =>
  `VELK/files/${businessType}/${formatDate(Date.now())}/${randomFileName()}${suffix}`

/** What the storage functions know of a file; lists of attachments add the rest. */
export type StoredFile = Pick<UploadedFile, 'path' | 'ossKey' | 'url' | 'suffix' | 'name'>

interface UploadRequest {
  file: string | { url: string }
  /** The folder in the storage, ending with "/". */
  dir: string
  /** In bytes. */
  maxSize?: number
  /** Without its extension, which is the local file's. */
  fileName?: string
}

/** Uploads one file into a folder of the caller's choice. */
export async function uploadFileToOss(request: UploadRequest): Promise<Outcome<StoredFile>> {
  const { file, dir, maxSize, fileName = randomFileName() } = request
  const missing = (['file', 'dir'] as const).filter((name) => !request[name])
  if (missing.length) return [new Error(`缺少必要参数：${missing.join('、')}`), undefined]
  const path = typeof file === 'string' ? file : file.url
  const extension = fileExtension(path)
  const suffix = extension && `.${extension}`
  const key = dir + fileName + suffix
  const [error] = await putObject({ source: { path }, key, maxSize })
  if (error) {
    if (!(error instanceof UploadRefused)) logUploadError({ url: path }, error)
    return [error, undefined]
  }
  const name = suffix && fileName + suffix
  return [undefined, { path: key, ossKey: key, url: `${envConfig.ossUrl}/${key}`, suffix, name }]
}

type UploadItem = string | { url: string; name?: string; suffix?: string }

interface BatchUpload {
  fileList: UploadItem[]
  businessType?: string
  /** For files that bring no name. */
  fileName?: string
}

/** Uploads several files at once; both lists keep the order of the request. */
export async function batchUploadToOss({ fileList, businessType = 'public', fileName = '' }: BatchUpload) {
  const successList: StoredFile[] = []
  const failList: { name: string; error: string }[] = []
  const outcomes = await Promise.all(
    fileList.map(async (item) => {
      const { url, name = fileName, suffix: given = '' } = typeof item === 'string' ? { url: item } : item
      const extension = given.replace(/^\./, '') || fileExtension(name) || fileExtension(url)
      const suffix = extension && `.${extension}`
      const key = newObjectKey(businessType, suffix)
      const [error] = await putObject({ source: { path: url, name }, key })
      if (error) logUploadError({ url, name }, error)
      return { error, file: { path: key, ossKey: key, url: key, suffix, name } }
    }),
  )
  for (const { error, file } of outcomes) {
    if (error) failList.push({ name: file.name, error: error.message })
    else successList.push(file)
  }
  return { successList, failList }
}
