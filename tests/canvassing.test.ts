/*
 * Follows a visit from door to door: a flat without data is chosen, its owner filed, and a second
 * flat linked to the same person. The number of the first flat is kept, because its door must be
 * found again after its colour, texts and place in the filters have changed. The counter read
 * before the visit shows later that the owner was filed once, although saving took two attempts.
 */
import type { Route } from '@playwright/test'
import { expect, MANAGER, test, textOf } from './phone.ts'

test('an owner of two flats is met at the door and filed once, and the door takes its colour', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const button = (name: string | RegExp) => phone.top.getByRole('button', { name, exact: true })
  const choose = async (label: string, value: string) => {
    await phone.top.getByText(label, { exact: true }).click()
    await page.getByRole('dialog').getByText(value, { exact: true }).click()
    await button('确认').click()
  }

  await phone.open('/pages/workbench/index')
  await phone.top.getByText('小区扫楼').click()
  await phone.top.getByRole('tab', { name: '扫楼' }).click()
  await button('扫楼').first().click()
  await expect(page).toHaveURL(/NewBuildingList/)
  await button('扫楼').first().click()

  // Nobody has been to the topmost floor.
  const seen = phone.top.getByRole('button', { name: /已装$/ })
  // The filters are applied anew at each use. Once the first flat is filed it drops out, and
  // last() then means a different door.
  const doors = phone.top.getByRole('article').filter({ hasText: '无资料' }).filter({ hasText: '未扫楼' })
  const houseNo = await textOf(doors.last().locator('b'))
  const door = phone.top.getByRole('article').filter({ has: page.getByText(houseNo, { exact: true }) })
  // Waits until the total no longer starts with 0, since a count taken while the numbers are
  // loading would be too low.
  await expect(button(/全部$/)).not.toHaveText(/^0/)
  const count = Number(await textOf(seen.locator('b')))
  const meetOwner = async () => {
    await phone.top.getByPlaceholder('请输入姓名').fill('顾晓晨')
    await phone.top.getByPlaceholder('请输入手机号码').fill('13812345678')
    await phone.top.getByRole('radio', { name: '是' }).click()
  }
  await door.click()
  await meetOwner()
  await choose('装修状态', '已装')
  await choose('施工类型', '其他公司')
  await button('保存').click()
  await expect(page.getByText('请填写施工方')).toBeVisible()
  await phone.top.getByPlaceholder('请输入施工方').fill('金牌装饰公司')
  await choose('是否有整改需求', '否')
  // The answer gets lost: the owner has been filed, and nobody is asked whether that is somebody else.
  const loseAnswer = async (route: Route) => (await route.fetch(), await route.abort('connectionreset'))
  await page.route('**/re/customer/update', loseAnswer, { times: 1 })
  await button('保存').click()
  await expect(page.getByText('请检查网络配置').first()).toBeVisible()
  await button('保存').click()

  await expect(door).toContainText('金牌装...')
  await expect(door).toContainText('顾晓晨')
  await expect(seen.locator('b')).toHaveText(String(count + 1))

  // The neighbouring flat is theirs too.
  await doors.last().click()
  await meetOwner()
  await choose('装修状态', '未装')
  await choose('是否有整改需求', '否')
  await button('保存').click()
  await button('关联客户').click()
  await expect(phone.top.getByRole('radio', { name: /顾晓晨/ })).toBeChecked()
  // The number typed at the door is personal and must not travel to the linking page in its
  // address.
  expect(page.url()).not.toContain('13812345678')
  await button('确认关联').click()
  await expect(page.getByText('关联成功')).toBeVisible()

  await door.getByText(houseNo, { exact: true }).click()
  await button('查看客户信息').click()
  await expect(phone.top.getByText('顾晓晨').first()).toBeVisible()
})
