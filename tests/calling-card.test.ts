/*
 * Edits a guide's calling card and looks at it as others see it. The editor is put through a
 * missing position, a failed save and a new portrait; the card page has to show the saved
 * position, and a code even when the server holds no card. The tests change answers or wait for
 * events on page while they operate phone.top.
 */
import { expect, GUIDE, test } from './phone.ts'

const EDITOR = '/pages-mine/calling-card/index'
const PICTURE = 'server/pictures/VELK/images/common/headBg.svg'

test('a card keeps its edits when saving fails, and shows them everywhere once saved', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  await page.goto(EDITOR)
  const card = phone.top.getByRole('article')
  const position = phone.top.getByPlaceholder('请填写职位')
  const save = phone.top.getByRole('button', { name: '保存' })

  await position.fill('')
  await save.click()
  await expect(page.getByText('请输入职业')).toBeVisible()
  await position.fill('首席家装顾问')
  await expect(card).toContainText('首席家装顾问')

  // Only the first update fails. The second click must send the same input without anything being
  // typed again.
  await page.route('**/card/update', (route) => route.abort(), { times: 1 })
  await save.click()
  await expect(page.getByText('请检查网络配置')).toBeVisible()
  await expect(page.getByText('请检查网络配置')).toBeHidden()
  await expect(position).toHaveValue('首席家装顾问')

  await save.click()
  await expect(page.getByText('更新成功')).toBeVisible()
  await page.goto('/pages-mine/guide-card/index')
  await expect(phone.top.getByText('首席家装顾问')).toBeVisible()
})

test('a card on which nothing has been written shows the usual code', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  await page.route('**/card/info*', (route) => route.fulfill({ json: { status: true, code: '200', data: null } }))
  await phone.open('/pages-mine/guide-card/index')
  await phone.top.getByRole('button', { name: '添加微信' }).click()
  await expect(page.getByText('长按识别二维码')).toBeVisible()
})

test('a new portrait is cut to a square and stored', async ({ page, phone }) => {
  await phone.signIn(GUIDE)
  await page.goto(EDITOR)
  const portrait = phone.top.getByRole('article').locator('img').first()
  const before = await portrait.getAttribute('src')
  await phone.top.getByText('头像').click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册选择' }).click()
  await (await chooser).setFiles(PICTURE)
  await page.getByRole('button', { name: '确定' }).click()
  // A changed address alone doesn't mean the picture has arrived. Until it has, both natural sizes
  // are 0 and their quotient is NaN, so the ratio is polled until it becomes 1.
  await expect(portrait).not.toHaveAttribute('src', before!)
  await expect
    .poll(() => portrait.evaluate(({ naturalWidth, naturalHeight }: HTMLImageElement) => naturalWidth / naturalHeight))
    .toBe(1)
})
