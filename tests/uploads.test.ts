/*
 * Follows photos and videos from the file chooser to the storage, with real image data rather than
 * stubs. One helper draws a photo in the browser, another reads a stored picture back and measures
 * its watermark, and a third counts the object URLs that the page holds. Uploads are made to fail
 * or wait by routes on the bucket, so that retries and early submits can be tested. Routes, init
 * scripts and waits for events are set up before the tap that needs them, since an event that has
 * passed can't be awaited any more.
 */
import type { Page } from '@playwright/test'
import type { UploadedFile } from '../src/api/file.ts'
import { exifOf, GPS_START } from '../src/test/exif.ts'
import { expect, PROJECT_MANAGER, SITE, test } from './phone.ts'

/** As a phone's camera takes it: larger than what is stored. */
async function photoOf(page: Page, colour: string) {
  const address = await page.evaluate((fill) => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 2400, height: 1800 })
    const context = canvas.getContext('2d')!
    context.fillStyle = fill
    context.fillRect(0, 0, canvas.width, canvas.height)
    return canvas.toDataURL('image/jpeg')
  }, colour)
  // A data URL is a short header, a comma and the content in base64, hence the part after the
  // comma.
  return { name: 'IMG_0001.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(address.split(',')[1]!, 'base64') }
}

/** What a stored picture shows: its size, where the light panel begins, and how many lines are written on it. */
async function look(page: Page, key: string) {
  return page.evaluate(async (path) => {
    const picture = await createImageBitmap(await (await fetch(`/bucket/${path}`)).blob())
    const { width, height } = picture
    const context = new OffscreenCanvas(width, height).getContext('2d')!
    context.drawImage(picture, 0, 0)
    const { data } = context.getImageData(0, 0, width, height)
    // Each pixel takes four bytes, red first and green second. In a picture 1200 wide, the green
    // of x 4, y 2 is at 4 * (2 * 1200 + 4) + 1 = 9617.
    const greenAt = (x: number, y: number) => data[4 * (y * width + x) + 1]!
    const rows = Array.from({ length: height }, (_, y) => y)
    /** Gaps inside a character are smaller than those between two lines. */
    const linesBetween = (left: number, right: number) => {
      // A row counts as inked if one pixel in the column range has a green below 60. The photo's
      // own colour, #508050, has a green of 128 and so is neither ink nor panel, which needs more
      // than 200.
      const inked = rows.filter((y) => {
        for (let x = left; x < right; x++) if (greenAt(x, y) < 60) return true
        return false
      })
      // Counts the rows that begin a line. With inked rows 10, 11, 12 and 30, row 10 counts as the
      // first and row 30 because it lies 18 below the one before, which makes two lines.
      return inked.filter((y, index) => !index || y - inked[index - 1]! > 8).length
    }
    const panelTop = rows.find((y) => greenAt(4, y) > 200)
    // Titles are looked for in the columns from 20 to 155, texts in those from 180 to 1179. No
    // panel leaves `panelTop` undefined.
    return { width, height, panelTop, titles: linesBetween(20, 156), texts: linesBetween(180, 1180) }
  }, key)
}

test('a photo taken on site reaches the storage with its watermark before the record is saved', async ({
  page,
  phone,
}) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open(`/pages-project/project-detail/index?id=${SITE}&tableType=myServe`)
  await phone.top.locator('footer').getByText('播报', { exact: true }).click()
  await phone.top.getByText('播报节点').click()
  await phone.top.getByText('墙地砖铺贴', { exact: true }).click()
  await phone.top.getByRole('button', { name: '提交' }).click()

  // The first upload fails, which gives the submit below a failed photo to complain about.
  await page.route('**/bucket', (route) => route.abort(), { times: 1 })
  // Who is in a hurry taps on before it is known what the watermark says.
  await page.route('**/tenantParam/list*', (route) => setTimeout(() => void route.continue(), 1000))
  const templateAsked = page.waitForRequest('**/tenantParam/list*')
  const chooser = page.waitForEvent('filechooser')
  await phone.top.getByRole('button', { name: '拍照' }).click()
  await (await chooser).setFiles(await photoOf(page, '#508050'))
  await templateAsked
  const submit = phone.top.getByRole('button', { name: '提交审核' })
  // The request for the template has been seen, but its answer is held back for a second, so this
  // submit comes before the watermark can be written.
  await submit.click()
  await expect(page.getByText('有文件上传失败，请点击重试或删除后再提交')).toBeVisible()
  const photo = phone.top.getByRole('button', { name: 'IMG_0001.jpg' })
  await expect(photo).toContainText('上传失败')

  let arrive = () => {}
  // The executor runs at once, so `arrive` is already the real resolver when the route is set.
  // Each upload from here on waits until it is called.
  const delayed = new Promise<void>((resolve) => (arrive = resolve))
  await page.route('**/bucket', (route) => delayed.then(() => route.continue()))
  // A tap on a failed photo uploads it again, and the submit that follows meets an upload still
  // under way.
  await photo.click()
  await submit.click()
  await expect(page.getByText('文件上传中')).toBeVisible()
  const saving = page.waitForRequest('**/broadcast/create')
  // No further tap on submit follows: once the upload gets through, the waiting submit has to save
  // the record by itself.
  arrive()
  const [stored] = (await saving).postDataJSON().attachmentList as UploadedFile[]

  expect(stored).toMatchObject({ status: 'success', url: stored!.path, ossKey: stored!.path })
  // The logo, and below it company, time, photographer, work and place.
  expect(await look(page, stored!.path)).toEqual({ width: 1200, height: 900, panelTop: 496, titles: 6, texts: 6 })
})

/** Tells the page's element how many files the page holds in memory. */
function countHeldFiles() {
  // A set of addresses instead of a counter, so that revoking the same address twice doesn't lower
  // the number twice.
  const held = new Set<string>()
  const tell = () => (document.documentElement.dataset.held = String(held.size))
  // The originals are kept, because the replacements below still have to call them.
  const { createObjectURL, revokeObjectURL } = URL
  URL.createObjectURL = (content) => {
    const address = createObjectURL(content)
    held.add(address)
    tell()
    return address
  }
  URL.revokeObjectURL = (address) => {
    held.delete(address)
    tell()
    revokeObjectURL(address)
  }
  // A browser's "album" holds them for a while.
  Object.assign(window, { phone: { answers: { saveToAlbum: null } } })
}

// Registers the same test for both forms; `form` is part of the address and `way` only of the
// title.
for (const [form, way] of [
  ['broadcast', 'with a watermark'],
  ['postpone', 'as a smaller copy'],
] as const) {
  test(`a photo that is sent ${way} stays in memory until it is stored, and in sight after that`, async ({
    page,
    phone,
  }) => {
    await page.addInitScript(countHeldFiles)
    await phone.signIn(PROJECT_MANAGER)
    await phone.open(`/pages-project/work-site/${form}/index?projectId=${SITE}`)
    const taken = await photoOf(page, '#508050')
    // Zero bytes after the end of a JPEG don't change the picture but make the file more than 1.2
    // MB large.
    const large = { ...taken, buffer: Buffer.concat([taken.buffer, Buffer.alloc(1_200_000)]) }
    const photo = phone.top.getByRole('button', { name: 'IMG_0001.jpg' })
    const held = (count: string) => expect(page.locator('html')).toHaveAttribute('data-held', count)

    await page.route('**/bucket', (route) => route.abort(), { times: 1 })
    const chooser = page.waitForEvent('filechooser')
    await phone.top.getByRole('button', { name: '拍照' }).click()
    await (await chooser).setFiles(large)
    await expect(photo).toContainText('上传失败')
    // After the failure one object URL must still be held, as the photo is still shown and has yet
    // to be sent again.
    await held('1')
    await phone.top.getByRole('button', { name: '返回' }).click()
    await page.getByRole('button', { name: '继续填写' }).click()

    await photo.click()
    await held('0')
    await expect(photo).toBeEnabled()
    // Without a network, the picture has to come from what the browser already has; `decode`
    // rejects if it can't be shown, and that fails the test.
    await page.context().setOffline(true)
    await photo.locator('img').evaluate((shown: HTMLImageElement) => shown.decode())
  })
}

test('a small photo is stored as it was taken, but for its position', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open(`/pages-project/work-site/postpone/index?projectId=${SITE}`)
  const drawn = await photoOf(page, '#508050')
  const withExif = (exif: Uint8Array) => {
    // The segment starts with its marker, two bytes for the length and the Exif signature, ten
    // bytes in all; latin1 turns each character into one byte.
    const segment = Buffer.concat([Buffer.from('\xff\xe1\0\0Exif\0\0', 'latin1'), exif])
    // The length counts its own two bytes but not the marker. With 100 bytes of Exif the segment
    // has 110 and the length says 108.
    segment.writeUInt16BE(segment.length - 2, 2)
    // The segment goes right behind the first two bytes, the marker that opens every JPEG.
    return Buffer.concat([drawn.buffer.subarray(0, 2), segment, drawn.buffer.subarray(2)])
  }
  const chooser = page.waitForEvent('filechooser')
  await phone.top.getByRole('button', { name: '相册' }).click()
  await (await chooser).setFiles({ ...drawn, buffer: withExif(exifOf()) })

  const reading = page.waitForResponse(/\/bucket\/VELK\/files/)
  await phone.top.getByRole('button', { name: drawn.name }).click()
  const stored = await (await reading).body()
  // The expected file has zeros from GPS_START to the end of its Exif data and is otherwise the
  // same byte for byte, so compressing the photo again would fail here.
  expect(stored.equals(withExif(exifOf().fill(0, GPS_START)))).toBe(true)
})

test('one tap opens the album, with pictures and videos together', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open(`/pages-project/work-site/broadcast/index?projectId=${SITE}`)
  const chooser = page.waitForEvent('filechooser')
  await phone.top.getByRole('button', { name: '相册' }).click()
  const video = { name: 'VID_0002.mp4', mimeType: 'video/mp4', buffer: Buffer.from('video') }
  // Playwright refuses several files for an input that takes only one, so this also proves that
  // the album allows more.
  await (await chooser).setFiles([await photoOf(page, '#508050'), video])
  for (const { name } of [{ name: 'IMG_0001.jpg' }, video]) {
    await expect(phone.top.getByRole('button', { name })).toBeEnabled()
  }
})
