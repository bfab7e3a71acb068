/*
 * Takes material orders through saving, placing, approval, supplementing and splitting, and
 * compares what the page says with what the server has stored. findOrder() picks an existing order
 * by status and condition through the manager's session and returns it with a read() that loads it
 * afresh. Several tests first make a request fail on which placing depends, check that the order
 * was merely saved, and then repeat the step with the route removed. The tests change the orders
 * they find, so they need suitable ones on the server.
 */
import { expect, MANAGER, test, type Phone } from './phone.ts'

/**
 * With type=edit the page is a form for a saved order, and without it the view of an order that
 * was placed.
 */
const BILL = '/pages-project/work-site-blanking/mainMaterialBillDetail'

interface Line {
  materialId: string
  materialQty: number
  costSchemeQuantity: number
}
/**
 * Holds just the fields that the tests read. They look for saved orders under status 0 and for
 * placed ones under 10, and expect 100 once a refused order has been submitted again.
 */
interface Order {
  id: string
  projectId: string
  status: number
  saleOrderMaterialList: Line[]
  supplementaryOrders: { statusDesc: string }[]
  splitOrderFailure?: boolean
}

/** The latest order of that state that suits. */
async function findOrder(phone: Phone, status: number, suits: (order: Order) => unknown = () => true) {
  const { get, post } = await phone.as(MANAGER)
  const { records } = await post('/saleOrder/page', { pageNo: 1, pageSize: 99, status })
  // The list supplies ids, and the details are loaded one by one until an order suits. The search
  // ends with the 99 records of the first page, and an empty list leads straight to the error
  // below.
  for (const { id } of records) {
    const read = (): Promise<Order> => get(`/saleOrder/detail?id=${id}`)
    const order = await read()
    // The copied fields stay as they were when the order was found. Whoever wants the present
    // state calls read().
    if (suits(order)) return { ...order, read }
  }
  throw new Error('There is no such order')
}

test('a saved order is placed only once its approval is known, and goes through it again after a refusal', async ({
  page,
  phone,
}) => {
  const order = await findOrder(phone, 0)
  // Answers the status and the first line's quantity as the server has them now, for example [0,
  // 3.5] for an order that was saved but not placed.
  async function state() {
    const { status, saleOrderMaterialList: lines } = await order.read()
    return [status, lines[0]?.materialQty]
  }
  await phone.signIn(MANAGER)
  await phone.open(`${BILL}?type=edit&id=${order.id}`)
  const quantity = phone.top.getByRole('spinbutton').first()
  await quantity.fill('3.5')
  await phone.top.getByRole('button', { name: '供应商直采' }).first().click()
  await page.getByRole('button', { name: '仓库直发' }).click()
  await page.getByRole('button', { name: '确定', exact: true }).click()

  // As long as it is not known who approves it, it is only saved.
  const approvals = '**/workflowAuditConfig/**'
  await page.route(approvals, (route) => route.abort())
  const place = phone.top.getByRole('button', { name: '确认下单' })
  await place.click()
  await expect(page.getByText('审批流程获取失败，请稍后重试')).toBeVisible()
  // The quantity has arrived and the status has not moved: the failed approval request stopped the
  // placing but not the saving.
  expect(await state()).toEqual([0, 3.5])
  await page.unroute(approvals)
  await place.click()
  await expect(page.getByText('下单成功，当前状态：审批中')).toBeVisible()
  await page.getByRole('button', { name: '确定' }).click()

  const { processInstanceId } = await phone.taskOf(MANAGER, { auditType: '主材下单' })
  await phone.decide({ processInstanceId }, 'refuse')
  // The task is looked up again after the refusal, now by its process, because the details page
  // needs the id of the task that the manager has at this point.
  const { id } = await phone.taskOf(MANAGER, { processInstanceId })
  await phone.open(`/pages-flow/details?id=${id}`)
  await phone.top.getByRole('button', { name: '重新编辑' }).click()
  // A locator is resolved anew at each use, so this one finds the field on the reopened form as
  // well.
  await quantity.fill('2')
  await phone.top.getByRole('button', { name: '提交审核' }).click()
  await expect(page.getByText('提交审核成功')).toBeVisible()
  expect(await state()).toEqual([100, 2])
})

test('a saved order that goes beyond the cost control is approved as such', async ({ page, phone }) => {
  // A quantity of 0 counts as no cost control. An order without lines would make this throw, as
  // the "!" has no effect at run time.
  const isControlled = ({ saleOrderMaterialList: [line] }: Order) => line!.costSchemeQuantity
  const { id } = await findOrder(phone, 0, isControlled)
  await phone.signIn(MANAGER)
  await phone.open(`${BILL}?type=edit&id=${id}`)
  // The test relies on 900 being more than the cost scheme allows for the line that was found.
  await phone.top.getByRole('spinbutton').first().fill('900')
  // The wait starts before the click, or the request could be over before anyone listens.
  const placing = page.waitForRequest('**/saleOrder/placeOrder')
  await phone.top.getByRole('button', { name: '确认下单' }).click()
  // Of several processes the single one, as nobody chooses here.
  const processDefinitionId = 'SALE_ORDER_EXCESS:2'
  const { processStartInfo } = (await placing).postDataJSON()
  expect(processStartInfo).toMatchObject({ auditTypeEnum: 'SALE_ORDER_EXCESS', processDefinitionId })
  await expect(page.getByText('下单成功，当前状态：审批中')).toBeVisible()
})

test('more of a material is ordered, once for each time that it is meant', async ({ page, phone }) => {
  const original = await findOrder(phone, 10)
  const [{ materialId, materialQty }] = original.saleOrderMaterialList as [Line]
  await phone.signIn(MANAGER)
  const costControl = '**/cost/scheme/getByCustomerId**'
  // The failure is in place before the page opens, so that the form does not learn the cost
  // control at its start either.
  await page.route(costControl, (route) => route.abort())
  await phone.open(
    `/pages-project/work-site-blanking/supplementaryOrderDetail?id=${original.id}&materialId=${materialId}`,
  )
  const save = phone.top.getByRole('button', { name: '保存' })
  // The form reports one missing entry at a time, first the date and then the quantity.
  await save.click()
  await expect(page.getByText('请选择期望收货日期')).toBeVisible()
  await phone.top.getByText('期望收货日期').click()
  await page.getByRole('button', { name: '确认', exact: true }).click()
  await save.click()
  await expect(page.getByText('请输入下单数量')).toBeVisible()
  await phone.top.getByRole('spinbutton').fill('2.5')
  // Two quick clicks are one intention and may save one order. The comparison below would notice a
  // second, as toMatchObject() also compares the length of arrays.
  await save.dblclick()
  await expect(page.getByText('保存成功')).toBeVisible()
  await expect(phone.top.getByText(`已下数量${materialQty}`)).toBeVisible()
  expect(await original.read()).toMatchObject({ supplementaryOrders: [{ statusDesc: '待下单' }] })

  // As long as it is not known how costs are controlled, it is only saved.
  const place = phone.top.getByRole('button', { name: '确认下单' })
  await place.click()
  await expect(page.getByText('获取是否超额失败')).toBeVisible()
  expect((await original.read()).supplementaryOrders).toHaveLength(1)
  await page.unroute(costControl)
  await place.click()
  await expect(page.getByText('下单成功')).toBeVisible()
  // Placing was meant as well, so it adds one to the order saved before: 1 becomes 2.
  expect((await original.read()).supplementaryOrders).toHaveLength(2)
})

test('a placed order that could not be split is split again', async ({ page, phone }) => {
  // The flag is optional, and an order without it does not suit.
  const { id } = await findOrder(phone, 10, ({ splitOrderFailure }) => splitOrderFailure)
  await phone.signIn(MANAGER)
  await phone.open(`${BILL}?id=${id}`)
  const again = phone.top.getByRole('button', { name: '重新拆单' })
  await again.click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(phone.top.getByText('采购信息')).toBeVisible()
  await expect(again).toBeHidden()
})
