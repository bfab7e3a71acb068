/*
 * Drives a site's page in the browser through its camera functions, first as the manager who binds
 * a camera, then as the project manager who watches its picture. The first test ends where it
 * began, with the site showing no live picture. In the second, one problem is recorded without a
 * notice and another with one, and the inspection feed opened at the start must then show both as
 * followed up. Its steps depend on each other, since the later ones look for the problems recorded
 * earlier.
 */
import { BUSY_SITE, expect, MANAGER, PROJECT_MANAGER, test, UNPLANNED_SITE } from './phone.ts'
import { chooseNode } from './siteForms.ts'

test('a camera is bound to a site, reported to be off for a while, and taken away again', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open(`/pages-project/project-detail/index?id=${UNPLANNED_SITE}`)
  await expect(phone.top.getByText('暂无工地直播')).toBeVisible()

  await phone.top.getByRole('button', { name: '绑定摄像头' }).click()
  await phone.top.getByPlaceholder('请输入设备编号').fill('YT778899')
  await phone.top.getByRole('button', { name: '确认' }).click()
  // The message says the brand has no such device number, yet the serial number has to be listed
  // afterwards: the warning does not undo the binding.
  await expect(page.getByText('"摩看"品牌不存在该设备号')).toBeVisible()
  await expect(phone.top.getByText('序列号 YT778899')).toBeVisible()

  await phone.top.getByRole('button', { name: '离线报备' }).click()
  await phone.top.getByPlaceholder('请输入备注').fill('物业停电检修')
  // The first pair has no second element, so the start keeps the value the wheels offer. The end
  // moves the first column one item further, which puts it after the start.
  for (const [field, isNextYear] of [['离线开始时间'], ['离线结束时间', true]] as const) {
    await phone.top.locator(`[data-field=${field}]`).click()
    const wheels = page.getByRole('dialog').filter({ has: page.getByText('下一步') })
    if (isNextYear) await wheels.locator('.van-picker-column__item--selected + li').first().click()
    await wheels.getByText('下一步').click()
    await page.locator('.van-picker__confirm:visible').click()
  }
  await phone.top.getByRole('button', { name: '确认报备' }).click()
  await expect(page.getByText('报备成功')).toBeVisible()
  await phone.top.getByRole('button', { name: '离线报备' }).click()
  await phone.top.getByRole('tab', { name: '报备记录' }).click()
  await expect(phone.top.getByText('物业停电检修')).toBeVisible()
  const remark = phone.top.getByPlaceholder('请输入备注')
  for (const change of ['宽带移机', '吊顶施工']) {
    await phone.top.getByRole('button', { name: '编辑' }).click()
    // The second round is the real check: had the cancelled text of the first one been kept, the
    // field would show 宽带移机 here.
    await expect(remark).toHaveValue('物业停电检修')
    await remark.fill(change)
    await phone.top.getByRole('button', { name: '取消' }).click()
  }
  await phone.top.getByRole('button', { name: '关闭' }).first().click()

  await phone.top.getByRole('button', { name: '解绑' }).click()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await expect(phone.top.getByText('暂无工地直播')).toBeVisible()
})

test('what a site camera shows is reported, put right by a notice, and followed up in the feed', async ({
  page,
  phone,
}) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open('/pages/workbench/index')
  await expect(phone.top).toHaveAttribute('data-page', 'workbench')
  const path = `/pages-project/project-detail/index?id=${BUSY_SITE}&tableType=myServe`
  await page.evaluate((path) => window.phone.emit('newPath', { path }), path)
  await phone.top.getByText('巡检', { exact: true }).first().click()
  await phone.top.getByText('巡检问题').click()
  await phone.top.getByRole('button', { name: '查看直播' }).first().click()
  const findProblem = page.frameLocator('iframe').getByRole('button', { name: '发现问题' })
  // The camera's page knows the user; whoever reads the address doesn't become them.
  await expect(findProblem).toBeVisible()
  expect(page.url()).not.toContain(await page.evaluate(() => JSON.parse(localStorage.userState).Authorization))
  await findProblem.click()

  const submit = phone.top.getByRole('button', { name: '提交' })
  await phone.top.getByRole('button', { name: '现场吸烟' }).click()
  await submit.click()
  // Declining the notice still leaves the problem recorded. It is the one followed up by hand
  // further down.
  await page.getByRole('button', { name: '不了，返回直播' }).click()

  await findProblem.click()
  // Nothing is chosen on this second visit, so the message also shows that 现场吸烟 did not stay
  // selected from the first.
  await submit.click()
  await expect(page.getByText('请选择问题点')).toBeVisible()
  await phone.top.getByRole('button', { name: '未戴安全帽' }).click()
  await submit.click()
  await page.getByRole('button', { name: '发起整改' }).click()

  await expect(phone.top.getByPlaceholder('请输入整改内容')).toHaveValue('未戴安全帽')
  // One delete button means one item: the notice takes over the problem just submitted and not the
  // earlier one.
  await expect(phone.top.getByRole('button', { name: '删除' })).toHaveCount(1)
  await chooseNode(phone, '节点', '油漆工程')
  await phone.top.getByText('处理交期').click()
  await phone.top.getByRole('button', { name: '确认' }).click()
  await submit.click()

  // The list that was open there waits for it.
  const problem = phone.top.locator('article', { hasText: '现场吸烟' })
  await problem.getByRole('button', { name: '立即跟进' }).click()
  await phone.top.getByText('问题已跟进').click()
  await submit.click()
  await expect(phone.top.getByText('现场吸烟')).toHaveCount(0)

  await phone.top.getByText('已跟进').click()
  const followedUp = (name: string) =>
    phone.top.locator('article').filter({ has: page.getByText(name, { exact: true }) })
  await expect(followedUp('现场吸烟')).toContainText('问题已跟进')
  await expect(followedUp('未戴安全帽')).toContainText('整改')
})
