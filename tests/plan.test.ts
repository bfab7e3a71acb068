/*
 * Works on the plans of building sites: tasks are finished and reopened, nodes chosen, a plan made
 * from a template, a chart downloaded and a to-do completed. Several tests open the chooser of
 * nodes directly, with flags in its address that decide what it offers. Others come to it through
 * the pages of a site, where the rights to that site matter. Locators are evaluated anew at each
 * use, so texts that identify an item are read before the item changes.
 */
import { expect, PROJECT_MANAGER, SITE, test, UNPLANNED_SITE, textOf } from './phone.ts'

/**
 * Flags become parameters of the address: `picker('finished')` ends in `&finished=true`, and two
 * flags are joined by `&`.
 */
const picker = (...flags: string[]) =>
  `/pages-project/work-site/select-task-nodes/index?projectId=100130081&${flags.map((flag) => `${flag}=true`).join('&')}`
const REOPEN = picker('finishedCancel', 'completeSelect')

test('a task of the plan is finished, and the finish taken back', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open(picker('finished'))
  await phone.top.getByText('确定完工').click()
  // Nothing has been ticked yet, so this is refused.
  await expect(page.getByText('请选择完工节点')).toBeVisible()
  const open = phone.top.getByRole('checkbox', { disabled: false })
  // What was finished long ago lies above it.
  await expect(open.first()).toBeInViewport()
  // Read before the click, because `open.last()` means another task once this one is no longer
  // open.
  const name = await textOf(open.last().locator('.name'))
  await open.last().click()
  await phone.top.getByText('确定完工').click()
  await expect(page.getByText('完工成功')).toBeVisible()

  await phone.open(REOPEN)
  const finished = phone.top.getByRole('checkbox', { name, disabled: false })
  await finished.click()
  await phone.top.getByText('确定取消完工').click()
  await expect(page.getByText('取消完工成功')).toBeVisible()
  await phone.open(REOPEN)
  // Disabled again, since a task that is not finished has no finish to take back.
  await expect(phone.top.getByRole('checkbox', { name })).toBeDisabled()
})

test('nothing can be chosen while the rights to the site are unknown', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  // Fails until `unroute`, however often the app asks.
  await page.route('**/dataScope/belong*', (route) => route.abort())
  await phone.open(picker('completeSelect'))
  const notice = phone.top.getByText('未能确认您对该工地的权限')
  await expect(notice).toBeVisible()
  // Checked after the notice has appeared, as a count of zero would also hold before anything is
  // drawn.
  await expect(phone.top.getByRole('checkbox', { disabled: false })).toHaveCount(0)
  await page.unroute('**/dataScope/belong*')
  // A click on the notice asks for the rights again, now with an answer.
  await notice.click()
  await expect(phone.top.getByRole('checkbox', { disabled: false })).not.toHaveCount(0)
  await expect(notice).toBeHidden()
})

test('what may be chosen does not depend on the site that was opened before', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  // As a manager meets it: a project manager holds no rights there.
  await phone.open(`/pages-project/project-detail/index?id=${SITE}&tableType=myManage`)
  await phone.top.getByText('查看施工计划').click()
  await expect(page).toHaveURL(/project-plan/)
  // Loads the app anew for another site, so what might be carried over is what the browser has
  // stored.
  await phone.open('/pages-project/work-site/rectification/index?projectId=100130081&from=todo-list')
  await phone.top.getByText('节点', { exact: true }).click()
  await phone.top.getByRole('checkbox', { name: '泥瓦验收' }).click()
  await phone.top.getByText('提交', { exact: true }).click()
  // Found by its accessible name, which still contains `节点` when the text is that of the chosen
  // node.
  await expect(phone.top.getByRole('button', { name: '节点' })).toHaveText('泥瓦验收')
})

test('on a colleague’s site, met in the list of all that are served, its nodes can be chosen too', async ({
  phone,
}) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open('/pages-project/project-detail/index?id=100130071&tableType=myServe')
  await phone.top.locator('footer').getByText('播报', { exact: true }).click()
  await phone.top.getByText('播报节点').click()
  await expect(phone.top.getByRole('checkbox', { disabled: false }).first()).toBeVisible()
})

test('a site gets its plan from a template, and one of its tasks another length', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open(`/pages-project/project-detail/index?id=${UNPLANNED_SITE}&tableType=myServe&platform=B`)
  await phone.top.getByText('开工', { exact: true }).click()
  await page.getByRole('button', { name: '立即开工' }).click()

  await phone.top.getByText('施工模板').click()
  await phone.top.getByRole('radio', { name: '整装标准' }).click()
  await phone.top.getByText('确认', { exact: true }).click()
  await phone.top.getByText('生成施工计划').click()

  const start = phone.top.getByRole('button', { name: '水电放样定位的开始日期' })
  // Kept to show that a later task moves when an earlier one takes another number of days.
  const before = await textOf(start)
  await phone.top.getByRole('button', { name: '墙体拆除的施工天数' }).click()
  await page.getByPlaceholder('输入新施工天数').fill('2')
  await page.getByText('确定', { exact: true }).click()
  await page.getByText('是', { exact: true }).last().click()
  await expect(start).not.toHaveText(before)
  await phone.top.getByRole('button', { name: '删除垃圾清运' }).click()
  await page.getByText('确定', { exact: true }).click()
  await expect(phone.top.getByText('垃圾清运')).toBeHidden()

  await phone.top.getByText('保存施工计划').click()
  await page.getByText('查看计划').click()
  // The saved plan is read here: the last cell of the row holds the `2` entered above.
  await expect(
    phone.top
      .getByRole('row', { name: /墙体拆除/ })
      .getByRole('cell')
      .last(),
  ).toHaveText('2')
  // Going back has to show the new plan, not the empty state from before it was made.
  await page.goBack()
  await expect(phone.top.getByText('拆改工程')).toBeVisible()
  await expect(phone.top.getByText('暂无施工计划')).toBeHidden()
})

test('the plan is read as a chart, which is saved as a picture', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open(`/pages-project/project-plan/index?id=${SITE}&tableType=myServe`)
  await phone.top.getByText('甘特图').click()
  // Starts waiting before the click that sets off the download.
  const saved = page.waitForEvent('download')
  await phone.top.getByText('下载').click()
  expect((await saved).suggestedFilename()).toBe('施工计划甘特图.png')
  await expect(page.getByText('保存成功！')).toBeVisible()
})

test('a to-do that is finished moves to those that are done', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open('/pages-flow/todo/index?myTodoTaskStatus=inProgress')
  const first = phone.top.getByRole('article').filter({ hasText: '我已完成' }).first()
  const site = await first.getByRole('heading').textContent()
  // Cut at the first white space: `内容：A B` becomes `内容：A`.
  const content = (await first.getByText('内容：').textContent())!.trim().split(/\s/)[0]
  // Describes the to-do by site and content. `first` would mean the next one as soon as this one
  // has left the list.
  const same = phone.top.getByRole('article').filter({ hasText: site! }).filter({ hasText: content })
  await first.getByText('我已完成').click()
  await page.getByRole('button', { name: '确认完成' }).click()
  await expect(page.getByText('操作成功')).toBeVisible()
  await expect(same).toHaveCount(0)
  await phone.top.getByText('已办', { exact: true }).click()
  await expect(same.getByText('查看')).toBeVisible()
})
