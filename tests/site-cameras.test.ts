import { expect, MANAGER, test, UNPLANNED_SITE } from './phone.ts'

test('a camera is bound to a site, reported to be off for a while, and taken away again', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open(`/pages-project/project-detail/index?id=${UNPLANNED_SITE}`)
  await expect(phone.top.getByText('暂无工地直播')).toBeVisible()

  await phone.top.getByRole('button', { name: '绑定摄像头' }).click()
  await phone.top.getByPlaceholder('请输入设备编号').fill('YT778899')
  await phone.top.getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('"摩看"品牌不存在该设备号')).toBeVisible()
  await expect(phone.top.getByText('序列号 YT778899')).toBeVisible()

  await phone.top.getByRole('button', { name: '离线报备' }).click()
  await phone.top.getByPlaceholder('请输入备注').fill('物业停电检修')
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
  await phone.top.getByRole('button', { name: '关闭' }).click()

  await phone.top.getByRole('button', { name: '解绑' }).click()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await expect(phone.top.getByText('暂无工地直播')).toBeVisible()
})
