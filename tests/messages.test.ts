/*
 * Checks the list of messages: loading more after a failure, marking one as read, and marking all.
 * Each test starts signed in on the list, through the hook before it. Requests are counted or
 * aborted by routes to see what the app asks for and what it shows when the server is not reached.
 */
import { expect, MANAGER, test, textOf } from './phone.ts'

test.beforeEach(async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await page.goto('/pages-mine/message/index')
})

test('a page of messages that failed is asked for again', async ({ page, phone }) => {
  await phone.top.getByRole('tab', { name: '全部' }).click()
  const messages = phone.top.getByRole('article')
  await expect(messages).toHaveCount(20)
  const asked: number[] = []
  await page.route('**/messagePageByCriteria', (route) => {
    asked.push(route.request().postDataJSON().pageNo)
    // The page number is pushed first, so a length of 1 means the first request, the only one
    // aborted.
    return asked.length === 1 ? route.abort() : route.continue()
  })
  await messages.last().scrollIntoViewIfNeeded()
  await phone.top.getByRole('button', { name: '点击重试' }).click()
  await expect(messages).toHaveCount(40)
  // Page 2 is asked for twice. Later pages may follow, so only the first two requests are
  // compared.
  expect(asked.slice(0, 2)).toEqual([2, 2])
})

test('opening a message marks it as read, unless the server never heard of it', async ({ page, phone }) => {
  const first = phone.top.getByRole('article').first()
  const unread = first.getByRole('img', { name: '未读' })
  await page.route('**/message/read', (route) => route.abort(), { times: 1 })
  await first.getByRole('button').click()
  await expect(page.getByRole('alert')).toBeVisible()
  await expect(page.getByRole('alert')).toBeHidden()
  await expect(unread).toBeVisible()
  await expect(page).toHaveURL(/message\/index/)

  // The time identifies the message, since first means another one as soon as this one leaves the
  // unread.
  const sentAt = await textOf(first.getByRole('time'))
  await first.getByRole('button').click()
  await expect(page).not.toHaveURL(/message\/index/)
  await page.goBack()
  await expect(first).toBeVisible()
  await expect(phone.top.getByText(sentAt), 'among the unread').toBeHidden()
  await phone.top.getByRole('tab', { name: '已读' }).click()
  await expect(phone.top.getByText(sentAt)).toBeVisible()
})

test('all messages are read after a question', async ({ page, phone }) => {
  await phone.top.getByRole('button', { name: '全部已读' }).click()
  await page.getByRole('button', { name: '确认已读' }).click()
  await expect(phone.top.getByText('暂时没有数据')).toBeVisible()
})
