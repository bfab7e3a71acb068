/*
 * Plays an acceptance of work between two people, each with a signed-in phone of their own. The
 * author submits it with photos, the approver returns it, the author corrects it, and the approver
 * passes it. They find each other's steps through the messages on the workbench: openNews leads to
 * the approval, and decide gives the verdict there, so decide needs openNews to have run on the
 * same phone.
 */
import { expect, MANAGER, Phone, PROJECT_MANAGER, SITE, test } from './phone.ts'
import { chooseNode, takePhoto } from './siteForms.ts'

/** Opens the approval that the newest message on the workbench speaks of. */
async function openNews(phone: Phone, news: string) {
  await phone.open('/pages/workbench/index')
  await phone.top.getByText(news).click()
  await expect(phone.top).toHaveAttribute('data-page', 'message-index')
  // The wording repeats from round to round, so several messages can match; the first is taken.
  await phone.top.getByText(news).first().click()
  await expect(phone.top).toHaveAttribute('data-page', 'flow-details')
}

async function decide({ page, top }: Phone, verdict: '通过' | '不通过', opinion: string) {
  // The locator top was taken out of the phone once, yet it is evaluated at each use and so
  // follows when another page comes on top.
  await top.getByRole('button', { name: '立即审核' }).click()
  await top.getByRole('button', { name: verdict, exact: true }).click()
  await top.getByPlaceholder('请输入审批意见').fill(opinion)
  await top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('操作成功')).toBeVisible()
  // Only then can another address be opened.
  await expect(top).toHaveAttribute('data-page', 'message-index')
}

test('work is accepted on site, returned by its approver, corrected and passed', async ({ browser, page }) => {
  // Triples the time limit, as the test goes through two approvals.
  test.slow()
  const author = new Phone(page)
  // A browser context of its own keeps the two sign-ins apart; in a shared one the second could
  // replace the first.
  const approver = new Phone(await (await browser.newContext()).newPage())
  await author.signIn(PROJECT_MANAGER)
  await approver.signIn(MANAGER)

  // From the workbench to the site.
  await author.open('/pages/workbench/index')
  await author.top.getByRole('button', { name: '施工中' }).click()
  const site = author.top.getByRole('article').filter({ hasText: '泥瓦' }).first()
  await site.click()
  await expect(author.top).toHaveAttribute('data-page', 'project-detail')

  // An acceptance with photos.
  await author.open(`/pages-project/project-detail/index?id=${SITE}&tableType=myServe`)
  await author.top.locator('footer').getByText('验收', { exact: true }).click()
  await chooseNode(author, '验收节点任务', '泥瓦验收')
  const points = author.top.locator('form section', { hasText: '未含项目' })
  // all() doesn't wait and would return an empty list if the points were not there yet, and the
  // loop would pass nothing.
  await expect(points.first()).toBeVisible()
  for (const point of await points.all()) await point.getByRole('button', { name: '通过', exact: true }).click()
  for (const name of ['空鼓率', '平整度']) await takePhoto(author, points.filter({ hasText: name }))
  await author.top.getByRole('button', { name: '提交审核' }).click()
  // Used again at the end, when the file is reopened, to find the corrected record in first place.
  const record = author.top.getByRole('article').first()
  await expect(record.getByRole('button', { name: '审核中' })).toBeVisible()

  await openNews(approver, '陈立军提交的工地验收待您审核')
  await decide(approver, '不通过', '请补拍阴阳角。')

  await openNews(author, '您提交的工地验收未通过')
  await expect(author.top.getByText('请补拍阴阳角。')).toBeVisible()
  await author.top.getByRole('button', { name: '重新编辑' }).click()
  await author.top.getByPlaceholder('请输入验收说明').fill('已补拍阴阳角。')
  await author.top.getByRole('button', { name: '提交', exact: true }).click()
  await expect(author.top.getByAltText('审核中')).toBeVisible()

  await openNews(approver, '陈立军提交的工地验收待您审核')
  await expect(approver.top.getByText('已补拍阴阳角。')).toBeVisible()
  await decide(approver, '通过', '同意')

  await openNews(author, '您提交的工地验收审核已通过')
  await author.open(`/pages-project/project-detail/index?id=${SITE}&tableType=myServe&momentType=acceptance`)
  await expect(record).toContainText('已补拍阴阳角。')
  await expect(record.getByRole('button', { name: '审核通过' })).toBeVisible()
})
