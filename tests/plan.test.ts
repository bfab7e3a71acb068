import { expect, PROJECT_MANAGER, test } from './phone.ts'

const picker = (...flags: string[]) =>
  `/pages-project/work-site/select-task-nodes/index?projectId=100130081&${flags.map((flag) => `${flag}=true`).join('&')}`
const REOPEN = picker('finishedCancel', 'completeSelect')

test('a task of the plan is finished, and the finish taken back', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open(picker('finished'))
  await phone.top.getByText('确定完工').click()
  await expect(page.getByText('请选择完工节点')).toBeVisible()
  const open = phone.top.getByRole('checkbox', { disabled: false })
  const name = (await open.last().locator('.name').innerText()).trim()
  await open.last().click()
  await phone.top.getByText('确定完工').click()
  await expect(page.getByText('完工成功')).toBeVisible()

  await phone.open(REOPEN)
  const finished = phone.top.getByRole('checkbox', { name, disabled: false })
  await finished.click()
  await phone.top.getByText('确定取消完工').click()
  await expect(page.getByText('取消完工成功')).toBeVisible()
  await phone.open(REOPEN)
  await expect(phone.top.getByRole('checkbox', { name })).toBeDisabled()
})

test('nothing can be chosen while the rights to the site are unknown', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await page.route('**/dataScope/belong*', (route) => route.abort())
  await phone.open(picker('completeSelect'))
  const notice = phone.top.getByText('未能确认您对该工地的权限')
  await expect(notice).toBeVisible()
  await expect(phone.top.getByRole('checkbox', { disabled: false })).toHaveCount(0)
  await page.unroute('**/dataScope/belong*')
  await notice.click()
  await expect(phone.top.getByRole('checkbox', { disabled: false })).not.toHaveCount(0)
  await expect(notice).toBeHidden()
})
