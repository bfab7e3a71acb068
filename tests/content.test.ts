/*
 * Opens cases, articles, house types, videos and help, and follows the links that lead back to
 * them. Sharing goes through share, which prepares the answer of window.phone, presses the buttons
 * and returns the card recorded there; the tests then open the card's path as its receiver would.
 * Other tests check playback, layout and the code on help pictures.
 */
import { expect, MANAGER, test, type Phone } from './phone.ts'

/** Sends the page on top to a customer; answers the card that arrives. */
async function share({ page, top }: Phone) {
  // The answer must be in place before the buttons are pressed, since the page calls shareToWechat
  // in response to them.
  await page.evaluate(() => (window.phone.answers.shareToWechat = true))
  await top.getByRole('button', { name: '分享' }).click()
  await top.getByRole('button', { name: '小程序分享' }).click()
  // The call is recorded some time after the tap, so the page is polled for it. find returns the
  // first one of that name, so a second share without new calls being recorded from scratch would
  // get the earlier card.
  const call = await page.waitForFunction(() => window.phone.calls.find(({ name }) => name === 'shareToWechat'))
  return (await call.jsonValue())!.args[0] as { title: string; path: string }
}

test('a case of the content tab is kept among the favourites and shared with a customer', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages/home/Home')
  await phone.top.getByRole('button', { name: '北欧原木复式' }).click()
  await expect(phone.top.getByRole('heading', { name: '北欧原木复式' })).toBeVisible()
  const star = phone.top.getByRole('button', { name: '收藏' })
  await star.click()
  await expect(star).toHaveAttribute('aria-pressed', 'true')

  const card = await share(phone)
  expect(card.title).toBe('北欧原木复式')
  // Links without a caseId have to open the same case, so the path is tried both with the
  // parameter and with it cut out.
  const older = card.path.replace(/&caseId=\d+/, '')
  for (const path of [card.path, older]) {
    await phone.open(`/${path}`)
    await expect(phone.top.getByRole('heading', { name: '北欧原木复式' })).toBeVisible()
  }

  await page.goto('/pages-mine/collect/index')
  await phone.top.getByRole('button', { name: '北欧原木复式' }).click()
  await expect(phone.top.getByRole('button', { name: '收藏' })).toHaveAttribute('aria-pressed', 'true')
})

test('a customer gets the article or the house type that was shared', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-material/decoration-encyclopedia/index')
  await phone.top.getByRole('button', { name: '收房' }).click()
  await phone.top.getByRole('button', { name: '收房当天要带的七样工具' }).click()
  await expect(phone.top.getByRole('heading', { name: '收房当天要带的七样工具' })).toBeVisible()
  const article = await share(phone)
  // As with cases, the article must be found with its articleId in the path and without it.
  for (const path of [article.path, article.path.replace(/&articleId=\d+/, '')]) {
    await phone.open(`/${path}`)
    await expect(phone.top.getByRole('heading', { name: article.title })).toBeVisible()
  }

  await phone.open('/pages-case/house-case/index')
  await phone.top.getByRole('button', { name: /A户型/ }).first().click()
  const house = await share(phone)
  // Another one was looked at since, or none.
  for (const stored of ['{"id":"1","name":"别的户型"}', 'null']) {
    await page.evaluate((text) => (localStorage.houseCaseDetail = text), stored)
    await phone.open(house.path)
    await expect(phone.top.getByText(house.title.split(' ')[0]!)).toBeVisible()
    await expect(phone.top.getByText('建筑面积')).toBeVisible()
  }
})

test('a video plays as soon as its page is opened by its address, from where the finger puts it', async ({ phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-material/decoration-shooting/videoDetail?articleId=1002000000000000004')
  const video = phone.top.locator('video').first()
  const place = () => video.evaluate((element: HTMLVideoElement) => element.currentTime)
  // Nothing has been tapped, so a time above 0 means that playback began by itself.
  await expect.poll(place).toBeGreaterThan(0)
  // fill sets the slider straight to 5 seconds. The video may run on meanwhile, hence at least 5
  // and not exactly 5.
  await phone.top.getByRole('slider').first().fill('5')
  expect(await place()).toBeGreaterThanOrEqual(5)
  await phone.top.getByRole('button', { name: '全屏' }).first().click()
  await expect.poll(() => video.evaluate((element) => document.fullscreenElement === element)).toBe(true)
})

test('help fits the phone, and its pictures carry a code that leads back to it', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-project/operating-instructions/index')
  await phone.top.getByText('工地', { exact: true }).click()
  await phone.top.getByRole('button', { name: '排一份施工计划' }).click()
  const text = phone.top.locator('.rich-text')
  await expect(text).toContainText('节假日')
  // A difference of 0 means that nothing in the text is wider than its box, so there is no
  // scrolling sideways.
  expect(await text.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0)

  await page.goBack()
  // The code is requested while the help page opens, so the wait has to begin before the tap. Its
  // scene is used below to open the page as a scanned code would.
  const created = page.waitForResponse(/qrCode\/create/)
  await phone.top.getByRole('button', { name: '发起工地验收' }).click()
  const { scene } = (await (await created).json()).data
  await phone.top.locator('.tz-image').first().click()
  await expect(page.locator('.van-image-preview img').first()).toHaveAttribute('src', /image\/watermark,image_/)
  await phone.open(`/pages-project/operating-instructions/detail?scene=${scene}`)
  await expect(phone.top.getByText('站在门口拍一张全景')).toBeVisible()
})
