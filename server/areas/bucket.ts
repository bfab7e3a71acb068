/*
 * Acts as an object storage that keeps uploaded files in the group's memory under their keys. A
 * client first fetches keys from the token route, which remembers them in storageKeys. It then
 * posts a form signed with them, and objection checks that form before the file is stored.
 * Downloads look among the stored files first and then in the pictures folder, and can return a
 * byte range, a watermarked image, a video cover or image measurements.
 */
import { createHmac, randomUUID } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { resolve, sep } from 'node:path'
import { fileURLToPath } from 'node:url'
import { Hono } from 'hono'
import { imageSize } from 'image-size'
import type { Group, StoredFile } from '../database.ts'
import { Refusal, type Service } from '../service.ts'
import { drawWatermark } from '../watermark.ts'

/**
 * Resolved from this module, so it doesn't depend on the directory the server is started in.
 */
const PICTURES = fileURLToPath(new URL('../pictures', import.meta.url))
const VIDEO_COVER = 'VELK/images/common/video-cover.svg'
const TYPES: Record<string, string> = {
  svg: 'image/svg+xml',
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  gif: 'image/gif',
  webp: 'image/webp',
  mp4: 'video/mp4',
  mp3: 'audio/mpeg',
  wav: 'audio/wav',
  pdf: 'application/pdf',
  txt: 'text/plain;charset=UTF-8',
}
/**
 * "photo.JPG" gives "jpg". A key without a dot comes back whole, since lastIndexOf gives -1 and
 * the slice starts at 0.
 */
const extension = (key: string) => key.slice(key.lastIndexOf('.') + 1).toLowerCase()

function ownFile(key: string): StoredFile | undefined {
  const path = resolve(PICTURES, key)
  // resolve has already worked out any ".." in the key, so this keeps reads inside the folder. The
  // separator stops a sibling whose name merely begins the same way.
  if (!path.startsWith(PICTURES + sep)) return
  // Reading a missing file throws. Returning undefined instead lets findFile go on to its next
  // candidate.
  try {
    return { type: TYPES[extension(key)] ?? 'application/octet-stream', bytes: new Uint8Array(readFileSync(path)) }
  } catch {
    return
  }
}

/** A file by its key. The app's own pictures are drawings, whatever ending their names have. */
export const findFile = ({ files }: Group, key: string) =>
  files.get(key) ?? ownFile(key) ?? ownFile(key.replace(/\.(png|jpe?g|gif)$/i, '.svg'))

/** What keeps an upload form from being accepted, as the storage service words it. */
function objection(group: Group, form: FormData, file: File) {
  const policy = String(form.get('policy'))
  const secret = group.storageKeys.get(String(form.get('OSSAccessKeyId')))
  if (!secret) return 'InvalidAccessKeyId'
  if (form.get('x-oss-security-token') !== secret.securityToken) return 'InvalidSecurityToken'
  // The signature covers the Base64 text as it was sent, so the policy must not be decoded before
  // this. Parsing comes after the comparison, when the text is known to have been signed with the
  // secret.
  const signature = createHmac('sha1', secret.accessSecret).update(policy).digest('base64')
  if (form.get('signature') !== signature) return 'SignatureDoesNotMatch'
  const { expiration, conditions } = JSON.parse(Buffer.from(policy, 'base64').toString()) as {
    expiration: string
    conditions: [string, number, number][]
  }
  if (Date.parse(expiration) < Date.now()) return 'AccessDenied'
  const range = conditions.find(([name]) => name === 'content-length-range')
  // The third item is the largest size allowed, and a file of exactly that size passes. Falling
  // off the end returns undefined, which means accepted.
  if (range && file.size > range[2]) return 'EntityTooLarge'
}

function answerFile({ type, bytes }: StoredFile, range = '') {
  const headers = {
    'Content-Type': type,
    'Accept-Ranges': 'bytes',
    'Cache-Control': 'max-age=3600',
    // A drawing that somebody uploaded must not run scripts in the app's own origin.
    'Content-Security-Policy': "script-src 'none'",
  }
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(range) ?? []
  // No header, or one of another form such as several ranges, gets the whole file.
  if (!first && !last) return new Response(bytes, { headers })
  // Of 1000 bytes, "bytes=0-499" gives 0 to 499, "bytes=900-" gives 900 to 999, and "bytes=-200"
  // gives the last 200, from 800 on.
  const start = first ? Number(first) : Math.max(bytes.length - Number(last), 0)
  const end = first && last ? Math.min(Number(last), bytes.length - 1) : bytes.length - 1
  const place = { 'Content-Range': `bytes ${start}-${end}/${bytes.length}` }
  // "bytes=1000-" of 1000 bytes starts after the last byte, 999, and ends here.
  if (start > end) return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${bytes.length}` } })
  // The end of a range is inclusive and that of slice isn't, hence the 1.
  return new Response(bytes.slice(start, end + 1), { status: 206, headers: { ...headers, ...place } })
}

/** The object storage: takes signed upload forms and hands files out by their keys. */
export function createBucket(group: Group) {
  const bucket = new Hono()

  bucket.post('/', async ({ req, body }) => {
    const form = await req.formData()
    const file = form.get('file')
    const key = form.get('key')
    const refusal = file instanceof File && key ? objection(group, form, file) : 'InvalidArgument'
    if (refusal) return body(`<Error><Code>${refusal}</Code></Error>`, 403, { 'Content-Type': 'application/xml' })
    const { type } = file as File
    const bytes = new Uint8Array(await (file as File).arrayBuffer())
    // A known ending decides the type, and the one declared by the uploader is used only for other
    // endings.
    group.files.set(String(key), { type: TYPES[extension(String(key))] ?? type, bytes })
    return body(null, 200)
  })

  bucket.get('/:key{.+}', ({ req, json, notFound }) => {
    const process = req.query('x-oss-process') ?? ''
    const stored = findFile(group, req.param('key'))
    // The cover replaces the video only if the video was found, so an unknown key still gives a
    // 404.
    const file = stored && process.startsWith('video/snapshot') ? findFile(group, VIDEO_COVER) : stored
    if (!file) return notFound()
    if (process.startsWith('image/watermark'))
      return answerFile(drawWatermark(file, process, (key) => findFile(group, key)))
    if (process !== 'image/info') return answerFile(file, req.header('Range'))
    const { width, height, type } = imageSize(file.bytes)
    const values = { ImageWidth: width, ImageHeight: height, FileSize: file.bytes.length, Format: type }
    // Each value is wrapped as text, so a width of 800 becomes {"ImageWidth":{"value":"800"}}.
    return json(Object.fromEntries(Object.entries(values).map(([name, value]) => [name, { value: String(value) }])))
  })
  return bucket
}

export function fileArea(rest: Service) {
  rest.get('/attachment/stsToken', ({ db: { group } }) => {
    const accessKey = `STS.${randomUUID()}`
    const keys = { accessSecret: randomUUID(), securityToken: randomUUID() }
    group.storageKeys.set(accessKey, keys)
    return { accessKey, ...keys }
  })
  rest.post<{ sourceKey: string; destinationKey: string }>('/attachment/copyFile', ({ input, db: { group } }) => {
    const file = findFile(group, input.sourceKey)
    if (!file) throw new Refusal('源文件不存在')
    // Both keys now share one stored object, and its bytes aren't duplicated.
    group.files.set(input.destinationKey, file)
  })
  rest.get('/proxy/crm/attachment/getPrivateSignedUrl', ({ input, request }) => {
    // Each part is encoded by itself so that the slashes stay: "a b/c.png" becomes "a%20b/c.png".
    const key = input.ossKey!.split('/').map(encodeURIComponent).join('/')
    return new URL(`/bucket/${key}`, request.url).href
  })
}
