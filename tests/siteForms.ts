/*
 * Fills in the parts that the site forms share, a photo and a node, for the tests that write
 * records.
 */
import { expect, type Phone } from './phone.ts'

const PHOTO = {
  name: 'photo.png',
  mimeType: 'image/png',
  buffer: Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNkYPhfDwAChwGA60e6kgAAAABJRU5ErkJggg==',
    'base64',
  ),
}

/** Takes a photo in the top page's form, or in one part of it. */
export async function takePhoto({ page, top }: Phone, place = top) {
  // The wait for the file chooser starts before the click that opens it, or the event could be
  // missed.
  const chooser = page.waitForEvent('filechooser')
  await place.getByRole('button', { name: /拍照|拍摄/ }).click()
  await (await chooser).setFiles(PHOTO)
}

export async function chooseNode({ top }: Phone, row: string, node: string) {
  await top.getByText(row).click()
  await top.getByText(node, { exact: true }).click()
  await top.getByRole('button', { name: '提交' }).click()
  await expect(top.getByText(row)).toBeVisible()
}
