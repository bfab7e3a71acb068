/*
 * Completes a customer's selection of materials, makes it final and signs it with a drawn
 * signature. The server is first used to leave exactly one category without material, so that
 * finishing is refused once and succeeds after one addition. The name of the added material is
 * then looked for on the page where the owner signs.
 */
import type { CustomerMaterial } from '../src/api/selection.ts'
import { expect, MANAGER, test, textOf } from './phone.ts'

test('a selection gets the material that it lacks, is made final, and signed by its owner', async ({ page, phone }) => {
  const manager = await phone.as(MANAGER)
  // The manager has his own home done here.
  const own = { tableType: 'myManage', searchKeyword: '沈嘉明', pageNo: 1, pageSize: 10 }
  const { id: customerId } = (await manager.post('/customer/page', own)).records[0]
  const spaces: CustomerMaterial[] = await manager.post('/customer/material/list', { customerId })
  // A gap is a category whose children are absent or empty; a space without categories contributes
  // none.
  const gaps = spaces.flatMap(({ children = [] }) => children.filter((category) => !category.children?.length))
  // Deletes every gap but the first: of three, two go and one stays to be filled.
  for (const { id } of gaps.slice(1)) await manager.post('/customer/material/delete', { id })
  await manager.post('/customer/material/updateMaterialCategoryRemark', { id: gaps[0]!.id, remark: '' })

  await phone.signIn(MANAGER)
  await phone.open(`/pages-project/material-selection/index?id=${customerId}&tableType=myManage`)
  const finish = phone.top.getByRole('button', { name: '设为终稿' })
  await finish.click()
  await expect(page.getByText('当前客户没有完成全部业主选材，请检查后再提交选材终稿。')).toBeVisible()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()

  await phone.top.getByRole('button', { name: '添加材料(已选 0 )' }).click()
  const offered = phone.top.getByRole('article').first()
  // Read from the page, since the button to add the material carries its name.
  const name = await textOf(offered.getByRole('heading'))
  await offered.getByRole('button', { name: `添加${name}` }).click()
  await phone.top.getByRole('button', { name: '返回查看选材清单' }).click()
  // No category may be left with nothing chosen, otherwise finishing would be refused again.
  await expect(phone.top.getByRole('button', { name: '添加材料(已选 0 )' })).toHaveCount(0)
  await finish.click()
  await expect(phone.top.getByText('业主选材（终稿）')).toBeVisible()

  await phone.open(`/pages-project/material-selection/listConfirm?customerId=${customerId}&customerTel=${MANAGER}`)
  await expect(phone.top.getByRole('heading', { name }).first()).toBeVisible()
  await phone.top.getByRole('button', { name: '签字确认' }).click()
  // The mouse works in coordinates of the viewport, so the position of the canvas is added to each
  // point.
  const pad = (await phone.top.locator('canvas').boundingBox())!
  await page.mouse.move(pad.x + 60, pad.y + 60)
  await page.mouse.down()
  // Six steps give a drawn line rather than a jump, each 20 px to the right and about 13 px down.
  await page.mouse.move(pad.x + 180, pad.y + 140, { steps: 6 })
  await page.mouse.up()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(phone.top.getByText('业主签字').first()).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '签字确认' })).toHaveCount(0)
})
