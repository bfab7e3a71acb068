// @vitest-environment node
import { createHmac } from 'node:crypto'
import { beforeAll, expect, it } from 'vitest'
import { MANAGER, TestClient } from './testClient.ts'

const client = new TestClient()
beforeAll(() => client.logIn(MANAGER))

interface Upload {
  key: string
  text: string
  limit?: number
  secret?: string
}

/**
 * Does what a browser does to upload: fetches temporary keys, writes a policy that expires in a
 * minute and caps the size, signs it and posts it all as a form.
 */
async function upload({ key, text, limit = 1000, secret }: Upload) {
  const { data } = await client.get('/attachment/stsToken')
  const conditions = [['content-length-range', 0, limit]]
  const policy = btoa(JSON.stringify({ expiration: new Date(Date.now() + 60_000).toISOString(), conditions }))
  // The HMAC covers the base64 text of the policy, not its JSON. Another secret spoils only the
  // signature, so a refusal can have no other cause in the form.
  const signature = createHmac('sha1', secret ?? data.accessSecret)
    .update(policy)
    .digest('base64')
  const form = new FormData()
  const fields = { key, policy, OSSAccessKeyId: data.accessKey, signature, 'x-oss-security-token': data.securityToken }
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  // The file is appended last, after the fields that describe it, as OSS form uploads require.
  form.append('file', new File([text], 'note.txt'))
  const { status } = await client.service.request('/bucket', { method: 'POST', body: form })
  return status
}

const read = (key: string, headers = {}) => client.service.request(`/bucket/${key}`, { headers })

it('keeps a signed upload and hands it out, whole and in parts', async () => {
  expect(await upload({ key: 'files/工地 1.txt', text: '0123456789' })).toBe(200)
  // encodeURI escapes the Chinese characters and the space but leaves the slash between the
  // folders.
  const address = encodeURI('files/工地 1.txt')
  expect(await (await read(address)).text()).toBe('0123456789')
  // Both ends of a range are included, so 2-4 gives three of the ten bytes; -3 means the last
  // three.
  const part = await read(address, { Range: 'bytes=2-4' })
  expect([part.status, part.headers.get('Content-Range'), await part.text()]).toEqual([206, 'bytes 2-4/10', '234'])
  expect(await (await read(address, { Range: 'bytes=-3' })).text()).toBe('789')
  await client.post('/attachment/copyFile', { sourceKey: 'files/工地 1.txt', destinationKey: 'files/copy.txt' })
  expect(await (await read('files/copy.txt')).text()).toBe('0123456789')
})

it('refuses a wrong signature and a file that is too large', async () => {
  expect(await upload({ key: 'files/forged.txt', text: 'x', secret: 'guess' })).toBe(403)
  // Correctly signed, but eleven bytes against a limit of ten.
  expect(await upload({ key: 'files/large.txt', text: 'x'.repeat(11), limit: 10 })).toBe(403)
  // A refused upload must not leave a file behind either.
  expect((await read('files/forged.txt')).status).toBe(404)
})

it('draws the pictures that pages name, and nothing from outside their folder', async () => {
  const picture = await read('VELK/images/tabbar/project.png?x-oss-process=image/resize,w_88')
  expect([picture.status, picture.headers.get('Content-Type')]).toEqual([200, 'image/svg+xml'])
  const info = await read('VELK/images/homes/home-1.jpg?x-oss-process=image/info')
  expect(await info.json()).toMatchObject({ ImageWidth: { value: '720' }, ImageHeight: { value: '540' } })
  // The escaped slash keeps the URL parser from resolving the two dots, so the path reaches the
  // service as written.
  expect((await read('..%2Findex.ts')).status).toBe(404)
})
