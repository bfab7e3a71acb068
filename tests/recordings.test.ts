/*
 * Leads recordings through their whole life on one page: made, stored after a failed upload,
 * played, edited and deleted. The cards are located by position, so the same locator means another
 * recording after a deletion. A reload in between shows that the changes were stored and not just
 * drawn.
 */
import { expect, MANAGER, test } from './phone.ts'

// Granted beforehand, so that no permission prompt holds up the recording.
test.use({ permissions: ['microphone'] })

test('a recording is made, heard, renamed, linked to another site and deleted', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-tools/record/index')
  // Read from the getter once, yet it still follows the stack, as a locator looks for its element
  // at each use.
  const { top } = phone
  const cards = top.locator('article')
  const count = top.getByText(/^共\d+条$/)
  await expect(count).toHaveText('共9条')

  await top.getByRole('button', { name: '开始录音' }).click()
  await expect(top.getByText('00:01')).toBeVisible()
  await top.getByRole('button', { name: '停止录音' }).click()
  await expect(page.getByText('录音内容过短，无法生成记录')).toBeVisible()

  // What was said is not lost when it can't be stored at once.
  await page.route('**/bucket', (route) => route.abort(), { times: 1 })
  await top.getByRole('button', { name: '开始录音' }).click()
  await expect(top.getByText('00:03', { exact: true })).toBeVisible()
  await top.getByRole('button', { name: '停止录音' }).click()
  await expect(page.getByText('录音上传失败，请重试')).toBeVisible()
  // Sends what was recorded before; the upload was made to fail once.
  await page.getByRole('button', { name: '重试' }).click()
  await expect(count).toHaveText('共10条')
  const made = cards.first()
  // A fourth second may begin before the stop takes effect.
  await expect(made).toContainText(/录音_\d{4}-\d\d-\d\d \d\d:\d\d\s*00:0[34]/)

  await made.getByRole('button', { name: '播放录音' }).click()
  await expect(made.getByRole('button', { name: '暂停' })).toBeVisible()
  // Nobody pauses it: the button returns when the recording has played to its end.
  await expect(made.getByRole('button', { name: '播放录音' })).toBeVisible()

  const second = cards.nth(1)
  const site = await second.locator('.site').textContent()
  await second.getByRole('button', { name: '编辑' }).click()
  await top.getByPlaceholder('请输入录音标题').fill('厨房插座')
  await top.getByRole('button', { name: '保存' }).click()
  await expect(second).toContainText('厨房插座')

  await made.getByRole('button', { name: '编辑' }).click()
  await top.locator('.chosen').click()
  await top.getByPlaceholder('搜索工地').fill(site!)
  await top.locator('.option').click()
  await top.getByRole('button', { name: '保存' }).click()
  await expect(made).toContainText(site!)

  await second.getByText('转写文档').click()
  await top.getByPlaceholder('请输入转写内容').fill('洗碗机旁边再加一个插座')
  await top.getByRole('button', { name: '保存修改' }).click()
  await page.reload()
  await expect(made).toContainText(site!)
  await expect(second).toContainText(`厨房插座`)
  await expect(second).toContainText(site!)
  await expect(second).toContainText('洗碗机旁边再加一个插座')

  await made.getByRole('button', { name: '删除' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(count).toHaveText('共9条')
  // The first card is now the one that was second.
  await expect(made).toContainText('厨房插座')
  // None is missed or shown twice when the others arrive.
  await expect(async () => {
    await cards.last().scrollIntoViewIfNeeded()
    expect(new Set(await cards.locator('time').allTextContents()).size).toBe(9)
  }).toPass()
  // The set of times above hides duplicates, so the cards are counted as well.
  await expect(cards).toHaveCount(9)
})
