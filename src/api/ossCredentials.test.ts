/*
 * Checks how upload credentials are fetched, kept and dropped, how the upload form is signed from
 * them, and how stored files are copied. The credentials and the time of their fetching live in
 * module state, so each test imports the module afresh under a fake clock that starts at the same
 * moment.
 */
import { createHmac } from 'node:crypto'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { fakeServer, ok, refused } from '@/test/fakeServer'

const STS = '/service/attachment/stsToken'
const credentials = { accessKey: 'key', accessSecret: 'secret', securityToken: 'security' }

beforeEach(() => {
  vi.useFakeTimers({ now: Date.UTC(2024, 0, 1) })
  vi.resetModules()
})
afterEach(() => vi.useRealTimers())

it('fetches credentials once for uploads that begin together, and again after twelve minutes or by another clock', async () => {
  const { ensureStsCredentials } = await import('./ossCredentials')
  const sent = fakeServer(() => ok(credentials))
  await Promise.all([ensureStsCredentials(), ensureStsCredentials()])
  // Exactly 720,000 ms still counts as fresh, because the age must exceed the limit; one more
  // millisecond brings the second request.
  vi.advanceTimersByTime(720_000)
  await ensureStsCredentials()
  expect(sent).toMatchObject([{ path: STS, data: { roleArn: 'PUBLIC' } }])
  vi.advanceTimersByTime(1)
  await ensureStsCredentials()
  expect(sent).toHaveLength(2)
  // A clock set back a year gives a negative age, which only its absolute value shows to be too
  // old.
  vi.setSystemTime(Date.UTC(2023, 0, 1))
  await ensureStsCredentials()
  expect(sent).toHaveLength(3)
})

it('asks again after a refusal, a failure or an empty answer', async () => {
  const { ensureStsCredentials, ossCredentials } = await import('./ossCredentials')
  const answers = [new Error('offline'), refused('稍后再试'), ok({ accessKey: null }), ok(credentials)]
  fakeServer(() => answers.shift())
  // Only the failure rejects. The refusal and the answer without a key resolve, but record no
  // fetch time, so the next call asks again.
  await expect(ensureStsCredentials()).rejects.toMatchObject({ code: 'ERROR' })
  await ensureStsCredentials()
  expect(ossCredentials.OSSAccessKeyId).toBe('')
  await ensureStsCredentials()
  expect(ossCredentials.OSSAccessKeyId).toBe('')
  await ensureStsCredentials()
  expect(ossCredentials.OSSAccessKeyId).toBe('key')
})

it('uploads with nothing that another session was given, also when the new one gets nothing or an answer comes late', async () => {
  const { connectSession } = await import('@/core/session')
  const { getUploadFormData } = await import('./ossCredentials')
  let session = 1
  connectSession(() => session)
  let arrive = (_reply: unknown) => {}
  const late = new Promise((resolve) => (arrive = resolve))
  const answers = [ok(credentials), refused(), late, ok({ ...credentials, accessKey: 'own' })]
  fakeServer(() => answers.shift())
  const keyId = async () => (await getUploadFormData()).OSSAccessKeyId

  expect(await keyId()).toBe('key')
  session = 2
  expect(await keyId()).toBe('')
  // This request starts in session 2 and stays open. Session 3 must send its own instead of
  // waiting for it, and the late answer must not overwrite the key 'own'.
  const left = keyId()
  session = 3
  expect(await keyId()).toBe('own')
  arrive(ok(credentials))
  await expect(left).rejects.toMatchObject({ code: 'LEFT' })
  expect(await keyId()).toBe('own')
})

it('signs a policy that the storage service accepts', async () => {
  const { getUploadFormData } = await import('./ossCredentials')
  fakeServer(() => ok(credentials))
  const form = await getUploadFormData()
  // 87,600 hours are 3,650 days; three leap days fall in between, so the policy ends on 29
  // December 2033 and not on 1 January 2034.
  expect(JSON.parse(atob(form.policy))).toEqual({
    expiration: '2033-12-29T00:00:00.000Z',
    conditions: [['content-length-range', 0, 524_288_000]],
  })
  expect(form).toEqual({
    policy: form.policy,
    OSSAccessKeyId: 'key',
    signature: createHmac('sha1', 'secret').update(form.policy).digest('base64'),
    success_action_status: '200',
    'x-oss-security-token': 'security',
  })
})

it('copies files beside their originals and leaves the records as they were', async () => {
  const { copyOssFiles } = await import('./ossCredentials')
  const sent = fakeServer(() => ok())
  const files = [{ path: 'a/b/c/d/a.b.jpg', name: 'a.b.jpg' }, { path: 'plain' }]
  const copies = await copyOssFiles(files)
  // Only the last extension survives, so 'a.b.jpg' ends in '.jpg', while 'plain' gets neither
  // folder nor dot.
  expect(copies[0]!.path).toMatch(/^a\/b\/c\/d\/\d+-[0-9a-f]+\.jpg$/)
  expect(copies[1]!.path).toMatch(/^\d+-[0-9a-f]+$/)
  expect(copies[0]!.name).toBe('a.b.jpg')
  expect(files[0]!.path).toBe('a/b/c/d/a.b.jpg')
  expect(sent[0]!.data).toEqual({
    sourceBucketName: 'demo',
    sourceKey: 'a/b/c/d/a.b.jpg',
    destinationBucketName: 'demo',
    destinationKey: copies[0]!.path,
  })
})

it('tells why a copy failed', async () => {
  const { copyOssFile } = await import('./ossCredentials')
  const sent = fakeServer(() => refused())
  await expect(copyOssFile({ sourceKey: '' })).rejects.toThrow('请传入sourceKey')
  // An empty key is turned down before anything is sent.
  expect(sent).toHaveLength(0)
  await expect(copyOssFile({ sourceKey: 'a.jpg' })).rejects.toThrow('复制失败')
})
