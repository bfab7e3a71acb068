/*
 * Checks how files reach the object storage, singly and in batches, with the HTTP layer, the error
 * log and the credentials mocked. The default upload mock lets the file's path decide the outcome,
 * so a test picks success, refusal or a broken connection by naming its file. The last test swaps
 * in uploads that stay open until it releases them.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { envConfig } from '@/core/config'
import { connectSession } from '@/core/session'
import { uploadFile, type UploadRequest } from '@/platform/http'
import { logUploadError } from '../start/eventLog'
import { batchUploadToOss, uploadFileToOss } from './upload'

vi.mock('@/platform/http')
vi.mock('../start/eventLog')
vi.mock('@/api/ossCredentials', () => ({ getUploadFormData: async () => ({ policy: 'p', signature: 's' }) }))

const sent: UploadRequest[] = []

beforeEach(() => {
  sent.length = 0
  vi.mocked(uploadFile).mockImplementation(async (request) => {
    sent.push(request)
    if (request.file.path.includes('offline')) throw new Error('uploadFile:fail')
    return { statusCode: request.file.path.includes('refused') ? 403 : 200, data: '' }
  })
})

// In the first address the name stands behind the `#`, and the last of its points counts. In the
// third the points belong to the folder, so no extension may be found.
it.each([
  ['blob:http://localhost/1#/voice.abc.mp3', '.mp3'],
  ['blob:http://a.host/no-name', ''],
  ['file://folder.with.points/name', ''],
])('names the stored copy of %s with the extension "%s"', async (url, suffix) => {
  const [error, file] = await uploadFileToOss({ file: { url }, dir: 'portal/audio/', fileName: 'n' })
  const key = `portal/audio/n${suffix}`
  expect(error).toBeUndefined()
  expect(file).toEqual({
    path: key,
    ossKey: key,
    url: `${envConfig.ossUrl}/${key}`,
    suffix,
    name: suffix && `n${suffix}`,
  })
  expect(Object.entries(sent[0]!.fields)[0]).toEqual(['key', key])
})

it('answers with the failure instead of throwing it', async () => {
  const [missing] = await uploadFileToOss({ file: '', dir: '' })
  expect(missing?.message).toBe('缺少必要参数：file、dir')
  expect(sent).toHaveLength(0)

  // The log's mock keeps its calls, so the refusal, which must not be logged, has to come before
  // the broken connection, which must.
  const [refusal] = await uploadFileToOss({ file: 'refused.mp3', dir: 'a/' })
  expect(refusal?.message).toBe('上传错误:{"statusCode":403,"data":""}')
  expect(logUploadError).not.toHaveBeenCalled()

  const [broken] = await uploadFileToOss({ file: 'offline.mp3', dir: 'a/' })
  expect(broken?.message).toBe('uploadFile:fail')
  expect(logUploadError).toHaveBeenCalledWith({ url: 'offline.mp3' }, broken)
})

it('uploads a list, each file under a key of its own', async () => {
  const { successList, failList } = await batchUploadToOss({
    fileList: ['a.jpg', { url: 'blob:x', name: '周报.png', suffix: 'png' }, 'offline.jpg', 'a.jpg'],
    businessType: 'pages-report/workDetail',
  })
  expect(successList.map(({ suffix, name }) => [suffix, name])).toEqual([
    ['.jpg', ''],
    ['.png', '周报.png'],
    ['.jpg', ''],
  ])
  const keys = successList.map(({ ossKey }) => ossKey)
  expect(new Set(keys).size).toBe(3)
  for (const key of keys) expect(key).toMatch(/^VELK\/files\/pages-report\/workDetail\/\d{4}-\d\d-\d\d\/[\w-]+\.\w+$/)
  expect(failList).toEqual([{ name: '', error: 'uploadFile:fail' }])
})

// Of nine files four start and five wait. Releasing one lets a fifth start. In session 2 the next
// batch has a queue of its own and starts at once, as the sixth arrival. When all are released,
// the five that started succeed and the four still waiting fail without reaching the mock.
it('sends few files at once, and none that still waits when its session ends', async () => {
  let session = 1
  connectSession(() => session)
  const arrivals: (() => void)[] = []
  vi.mocked(uploadFile).mockImplementation(async () => {
    await new Promise<void>((resolve) => arrivals.push(resolve))
    return { statusCode: 200, data: '' }
  })
  const photos = batchUploadToOss({ fileList: Array.from({ length: 9 }, (_, index) => `${index}.jpg`) })
  await vi.waitFor(() => expect(arrivals).toHaveLength(4))
  arrivals[2]!()
  await vi.waitFor(() => expect(arrivals).toHaveLength(5))
  session = 2
  const next = batchUploadToOss({ fileList: ['next.jpg'] })
  await vi.waitFor(() => expect(arrivals).toHaveLength(6))
  for (const arrive of arrivals) arrive()
  expect(await photos).toMatchObject({ successList: { length: 5 }, failList: { length: 4 } })
  expect(await next).toMatchObject({ successList: { length: 1 } })
})
