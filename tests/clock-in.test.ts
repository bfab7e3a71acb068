/*
 * Clocks in at a site from the list and looks the day up among the records. The sheet first
 * refuses without a photo, then accepts one from takePhoto and closes, after which today's records
 * must hold exactly one entry.
 */
import { expect, PROJECT_MANAGER, test } from './phone.ts'
import { takePhoto } from './siteForms.ts'

test('who clocks in from the list of sites finds the day among the records', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open('/pages/project/ProjectB?currentTab=worksite')
  await phone.top.getByText(/^施工中\(/).click()
  await phone.top.getByRole('button', { name: '打卡' }).first().click()
  const sheet = phone.top.getByRole('dialog', { name: '打卡' })
  // With the position already shown, the refusal that follows can only concern the photo.
  await expect(sheet.getByText(/^经纬度：/)).toBeVisible()
  await sheet.getByRole('button', { name: /^打卡 *\d/ }).click()
  await expect(page.getByText('请先拍摄打卡照片')).toBeVisible()

  await takePhoto(phone, sheet)
  await expect(sheet.getByText('重新拍摄')).toBeVisible()
  await sheet.getByRole('button', { name: /^打卡 *\d/ }).click()
  await expect(page.getByText('打卡成功')).toBeVisible()
  await expect(sheet).toBeHidden()

  await phone.open('/pages-project/clock-in-record/index')
  await phone.top.getByRole('button', { name: '今天' }).click()
  await expect(phone.top.getByRole('article')).toHaveCount(1)
})
