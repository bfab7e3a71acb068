/*
 * Takes electronic contracts from template to cancellation, and from signature to supplement,
 * through the app's own pages. The service is asked directly just for the customer's id, which the
 * address of the contract page needs. Drafts, amounts and states are then read from the screen.
 * Each test has a server of its own in its first state, so neither builds on the other's
 * contracts.
 */
import type { Route } from '@playwright/test'
import { expect, MANAGER, test } from './phone.ts'

test('a contract is made from a template, waits for the customer to sign it and is cancelled again', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const manager = await phone.as(MANAGER)
  const query = { tableType: 'myManage', customerStatusList: ['customer_deposit'] }
  const [customer] = (await manager.post('/customer/page', query)).records
  // Exact, because names match as substrings otherwise: `取消` would also find `取消合同`.
  const button = (name: string) => phone.top.getByRole('button', { name, exact: true })
  const field = (label: string) => phone.top.locator(`[data-field="${label}"] input`)

  await phone.open(`/pages-project/customer-info/index?id=${customer.id}&tab=ContractQuotation&tagsChecked=hetong`)
  await button('添加装修合同').click()
  await phone.top.getByRole('button', { name: '发起线上电子合同' }).click()
  await page.getByRole('button', { name: '确定' }).click()

  await phone.top.getByRole('radio', { name: /有限公司$/ }).click()
  // Nobody has clicked this seal; it comes chosen with the company.
  await expect(phone.top.getByRole('radio', { name: '合同专用章' })).toBeChecked()
  await button('下一步').click()
  await phone.top.getByRole('radio', { name: '家庭装修施工合同（标准版）' }).click()
  await button('选择并继续').click()

  await field('身份证号').fill('330106198805123412')
  await field('建筑面积（㎡）').fill('120')
  await field('工期（天）').fill('90')
  // Sends the click straight to the element, without waiting for it to be enabled or uncovered.
  // The number has to be shown in full before the missing parameters are complained about.
  await button('下一步').dispatchEvent('click')
  await expect(page.getByText('显示完整号码')).toBeVisible()
  await button('显示号码').click()
  await expect(button('显示号码')).toHaveCount(0)
  await button('下一步').dispatchEvent('click')
  await expect(page.getByText('请填写完整的参数')).toBeVisible()
  await phone.top.getByText('请选择日期').click()
  await phone.top.getByRole('button', { name: '确认' }).click()
  await field('合同总金额').fill('200000.35')
  await field('优惠金额').fill('500.15')
  // 200000.35 − 500.15 = 199500.2.
  await expect(phone.top.getByText('199500.2')).toBeVisible()
  // Typed key by key, so that the input can react to each character as it does to a person.
  await phone.top.getByLabel('首期款收款比例').pressSequentially('30.5')
  // 30% of 199500.2 is 59850.06, whereas 30.5% would give 60847.56: the decimals of the share are
  // not taken.
  await expect(phone.top.getByText('59,850.06')).toBeVisible()
  await button('下一步').click()
  await expect(phone.top.getByText('点击查看已生成参数的合同 PDF')).toBeVisible()

  // What has been printed is a draft, with which one can go on later.
  await button('取消').click()
  await expect(phone.top.getByText('草稿')).toBeVisible()
  await button('添加装修合同').click()
  await phone.top.getByRole('button', { name: '发起线上电子合同' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  // A second confirmation, which the first round did not have: by now there is a draft.
  await page.getByRole('button', { name: '确定' }).click()
  // Another company than before, as this name does not end in `有限公司`. The values of the draft are
  // expected all the same.
  await phone.top.getByRole('radio', { name: /西湖分公司$/ }).click()
  await button('下一步').click()
  await phone.top.getByRole('radio', { name: '家庭装修施工合同（标准版）' }).click()
  await button('选择并继续').click()
  await expect(field('身份证号')).toHaveValue('330106198805123412')
  await expect(field('合同总金额')).toHaveValue('200000.35')
  // The whole number that was kept, not the `30.5` that was typed.
  await expect(phone.top.getByLabel('首期款收款比例')).toHaveValue('30')
  await button('下一步').click()
  await button('生成签约链接').click()
  await expect(phone.top.getByText('请将链接发送给客户完成签署')).toBeVisible()
  await button('完成').click()
  await expect(phone.top.getByText('待客户签署')).toBeVisible()
  await expect(phone.top.getByText('草稿')).toBeHidden()

  await phone.top.getByRole('button', { name: /待客户签署/ }).click()
  await expect(phone.top.getByText('¥199,500.20').first()).toBeVisible()
  await button('取消合同').click()
  await page.getByRole('button', { name: '确认取消' }).click()
  await expect(phone.top.getByRole('button', { name: /家庭装修施工合同.*已取消/ })).toBeVisible()
})

test('a colleague signs the contract about a home of their own, to which a supplement is added', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-project/contract-list/index')
  await phone.top.getByRole('button', { name: '去签约' }).click()
  // The signing page lies in an iframe, into which locators of `phone.top` do not reach.
  const service = phone.top.frameLocator('iframe')
  await service.getByRole('button', { name: '确认签署' }).click()
  await expect(service.getByText('合同已签署')).toBeVisible()
  await phone.top.getByRole('button', { name: '返回' }).click()
  await expect(phone.top.getByText('已签署')).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '去签约' })).toBeHidden()

  const manager = await phone.as(MANAGER)
  // The manager is the customer here, and is found by the number that signs in.
  const { records } = await manager.post('/customer/page', { tableType: 'myManage', searchKeyword: MANAGER })
  const contracts = `/pages-project/customer-info/index?id=${records[0].id}&tab=ContractQuotation&tagsChecked=hetong`
  await phone.open(contracts)
  await phone.top.getByRole('button', { name: /已签署/ }).click()
  await phone.top.getByRole('button', { name: '更多' }).click()
  await page.getByRole('button', { name: '补充协议' }).click()
  // Waits from before the click, or the event could pass unnoticed.
  const chooser = page.waitForEvent('filechooser')
  await phone.top.getByRole('button', { name: '点击上传补充协议文件' }).click()
  const file = { name: '厨房增项.PDF', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.5') }
  await (await chooser).setFiles(file)
  // Its answer gets lost, and it is sent again.
  const loseAnswer = async (route: Route) => (await route.fetch(), await route.abort('connectionreset'))
  // The service has carried out the request by the time the connection is cut. Just the first
  // answer is lost, so the second `send.click()` can report success.
  await page.route('**/supplementEsign*', loseAnswer, { times: 1 })
  const send = phone.top.getByRole('button', { name: '确认发起签署' })
  await send.click()
  await expect(page.getByText('发起补充协议失败')).toBeVisible()
  await send.click()
  await expect(page.getByText('发起补充协议成功')).toBeVisible()
  await phone.open(contracts)
  // Also proves that the supplement exists once: the assertion fails when two buttons match.
  await expect(phone.top.getByRole('button', { name: /厨房增项.*待客户签署/ })).toBeVisible()
})
