/*
 * Checks the addresses built for stored files and watermarked pictures against an invented
 * deployment. The code under test reads its configuration while it loads, so tests that need
 * certain hosts stub the environment first and import the module only then. Watermark tests also
 * let a fake server answer the question about a picture's size, which decides where everything is
 * drawn.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import { fakeServer } from '@/test/fakeServer'

const resize = '?x-oss-process=image/resize,w_'

/** The settings of a deployment. */
async function deployed() {
  const settings = {
    VITE_OSS_URL: 'https://app.bucket.example',
    VITE_OSS_CDN_URL: 'https://cdn.example',
    VITE_OSS_CDN_PRO_URL: 'https://cdn-pro.example',
    VITE_OSS_CDN_KOVA_URL: 'https://kova.example',
    VITE_OSS_CDN_KOVA_PRO_URL: 'https://kova-pro.example',
    VITE_OSS_HOST_MAP: 'kova.bucket.example=kova.example,app.bucket.example=cdn.example',
    VITE_OSS_PASS_THROUGH_HOST: 'pictures.example',
    VITE_OSS_STORAGE_HOSTS: 'bucket.example,cdn.example',
  }
  for (const [name, value] of Object.entries(settings)) vi.stubEnv(name, value)
  // Without the reset, the import would hand back a copy evaluated by an earlier test, under that
  // test's environment.
  vi.resetModules()
  return import('./oss')
}

afterEach(() => vi.unstubAllEnvs())

describe('buildOssUrl', () => {
  it.each([
    ['nothing', { path: null }, ''],
    ['a key', { path: 'a/b.png' }, `https://cdn.example/a/b.png${resize}1080`],
    ['a key with a slash before it', { path: '/a/b.PNG', process: '720' }, `https://cdn.example/a/b.PNG${resize}720`],
    ['the width 0', { path: 'b.png', process: 0 }, `https://cdn.example/b.png${resize}1080`],
    ['a phone picture', { path: 'b.heic' }, `https://cdn.example/b.heic${resize}1080/format,jpg`],
    ['a video', { path: 'b.mp4', ossIsPro: true }, 'https://cdn-pro.example/b.mp4'],
    ['both bases', { path: 'b.pdf', ossIsPro: true, isKova: true }, 'https://kova-pro.example/b.pdf'],
    ['a bucket address', { path: 'http://app.bucket.example/b.png' }, `https://cdn.example/b.png${resize}1080`],
    ['a query', { path: 'b.pdf?v=.png' }, 'https://cdn.example/b.pdf?v=.png&x-oss-process=image/resize,w_1080'],
    [
      'the plain address',
      { path: 'http://app.bucket.example/b.png', isDefault: true },
      'https://app.bucket.example/b.png',
    ],
    ['the outside service', { path: 'http://pictures.example/b.png' }, 'https://pictures.example/b.png'],
    ['a key that speaks of http', { path: 'http/b.pdf' }, 'https://cdn.example/http/b.pdf'],
    ['a file on the phone', { path: 'blob:http://x/1#/b.png' }, 'blob:http://x/1#/b.png'],
  ])('shows %s', async (_case, options, address) => {
    const { buildOssUrl } = await deployed()
    expect(buildOssUrl(options)).toBe(address)
    // An address already built must pass through unchanged, so that no second resize step is
    // added. This works because the extension is read from the whole address: after
    // "b.png?x-oss-process=…" it is no longer plain "PNG".
    expect(buildOssUrl({ ...options, path: address })).toBe(address)
  })

  it('keeps the scheme of a configured http address', async () => {
    // Unstubbing doesn't empty the module cache, so a copy loaded under the stubs has to be
    // dropped here as well.
    vi.resetModules()
    const { buildOssUrl } = await import('./oss')
    const shown = buildOssUrl({ path: 'a/b.png' })
    expect(shown).toBe(`${location.origin}/bucket/a/b.png${resize}1080`)
    expect(buildOssUrl({ path: shown })).toBe(shown)
  })
})

describe('buildWatermarkUrl', () => {
  const picture = { path: 'a.jpg', watermarkImage: 'code.png' }
  // The sizes are texts, which inspectPicture turns into numbers; the absent FileSize counts as 0
  // bytes.
  const size = (width: number, height: number) => ({
    ImageWidth: { value: `${width}` },
    ImageHeight: { value: `${height}` },
  })

  // 4000 by 3000 is no strip, so the longer side counts: 4000 / 450 * 10 rounds to the scale 89.
  // The text then stands at 74 and 45, and the code at 89 and 2 * 45 + 89 = 179.
  it('draws the code and the text in proportion to the picture', async () => {
    const { buildWatermarkUrl } = await deployed()
    const sent = fakeServer(() => size(4000, 3000))
    const address = await buildWatermarkUrl(picture)
    expect(sent[0]!.data).toEqual({ 'x-oss-process': 'image/info' })
    const [, code, ...texts] = address.split('/watermark,')
    const codePicture = /^image_([\w-]+),/.exec(code!)![1]!
    // On paper the radius is 222.5, which would round to 223; floating-point division lands just
    // below it. Regrouping that formula can change this number.
    expect(Buffer.from(codePicture, 'base64url').toString()).toBe(
      'code.png?x-oss-process=image/resize,p_89/circle,r_222/format,png',
    )
    expect(code).toMatch(/,g_se,x_89,y_179$/)
    const text = 'text_5omr56CB55yL5pu05aSa,type_ZmFuZ3poZW5naGVpdGk,size_90'
    // The order matters: both shadows, at 0.9 and 0.85 of the text's offsets, come first, so that
    // the white text is drawn over them.
    expect(texts).toEqual([
      `${text},color_000000,shadow_100,t_100,g_se,x_67,y_41`,
      `${text},color_000000,shadow_100,t_100,g_se,x_63,y_38`,
      `${text},color_FFFFFF,g_se,x_74,y_45`,
    ])
  })

  // Only the first case gets as far as asking for the size: 20,000 pixels exceed the limit of
  // 16,384. The other two return before any request.
  it.each([
    ['too large a picture', picture, size(20_000, 10)],
    ['no code', { path: 'a.jpg' }, size(10, 10)],
    ['a picture elsewhere', { ...picture, path: 'https://pictures.example/a.jpg' }, size(10, 10)],
  ])('gives the plain address for %s', async (_case, options, info) => {
    const { buildWatermarkUrl } = await deployed()
    fakeServer(() => info)
    expect(await buildWatermarkUrl(options)).toMatch(/a\.jpg$/)
  })
})

it('tells files apart by their extension', async () => {
  const { fileExtension, isImageUrl, isVideoUrl } = await import('./oss')
  expect(['a/b.Jpeg?x=1.mp4', 'png', '.png', 'a/b', '', null].map(isImageUrl)).toEqual([
    true,
    true,
    true,
    false,
    false,
    false,
  ])
  expect(isVideoUrl('b.MP4')).toBe(true)
  expect(['a.b/c', 'a/b.c.jpg', 'a/b'].map(fileExtension)).toEqual(['', 'jpg', ''])
})
