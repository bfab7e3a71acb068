/*
 * Follows the records a project manager writes about a site, from acceptances and broadcasts to
 * stops, fines and inspections, through draft, approval and correction. The helpers at the top
 * open the site and start an operation, while the shared form helpers choose nodes and take
 * photos. Decisions of approvers are mostly made past the page with a record or task from the
 * server, after which the page is opened again or reloaded to show the result. Many locators mean
 * the first article of the feed, so they rely on the new record standing at the top.
 */
import { expect, MANAGER, Phone, PROJECT_MANAGER, SITE, test } from './phone.ts'
import { chooseNode, takePhoto } from './siteForms.ts'

/**
 * Each test here starts with this, as the operations are offered in the footer of the opened site.
 */
async function openSite(phone: Phone) {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open(`/pages-project/project-detail/index?id=${SITE}&tableType=myServe`)
}

/**
 * The menu is a dialog of the whole page and not of the top one, hence the two starting points.
 * The name must match exactly, so an operation whose name merely contains it is not taken.
 */
async function chooseOperation({ page, top }: Phone, name: string) {
  await top.locator('footer').getByText('更多').click()
  await page.getByRole('dialog').getByRole('button', { name, exact: true }).click()
}

/** Asks for three days more, for the first of the reasons. */
async function postpone(phone: Phone) {
  await chooseOperation(phone, '延期申请')
  await chooseNode(phone, '延期节点任务', '泥瓦工程')
  await phone.top.getByPlaceholder('请输入延期天数').fill('3')
  await phone.top.getByText('延期原因').click()
  await phone.top.getByRole('button', { name: '确认' }).click()
  // The form writes the explanation from the number of days. Waiting for it makes sure that the
  // text is there before the request is sent.
  await expect(phone.top.getByPlaceholder('输入延期说明')).toHaveValue(/延期3天竣工/)
  await phone.top.getByRole('button', { name: '提交审核' }).click()
  await expect(phone.page.getByText('新增延期申请成功')).toBeVisible()
}

test('an acceptance with photos waits as a draft until its report is sent, and is in its feed with its stamp', async ({
  page,
  phone,
}) => {
  await openSite(phone)
  await phone.top.locator('footer').getByText('验收', { exact: true }).click()
  const submit = phone.top.getByRole('button', { name: '提交审核' })
  await submit.click()
  await expect(page.getByText('请选择验收节点')).toBeVisible()
  const report = phone.top.getByPlaceholder('请输入验收说明')
  await chooseNode(phone, '验收节点任务', '油漆验收')
  await expect(report).toHaveValue(/以下为油漆验收报告/)
  // The node's own text is replaced by hand, and then another node is chosen. The draft must carry
  // the new node together with the handwritten text, so changing the node may not overwrite it.
  await report.fill('墙砖平整，请放心。')
  await chooseNode(phone, '验收节点任务', '泥瓦验收')

  // Lines of the form that can be judged one by one. The locator is used again after the draft is
  // reopened, when it finds the sections of the new form.
  const points = phone.top.locator('form section', { hasText: '未含项目' })
  await expect(points.first()).toContainText('空鼓率')
  await phone.top.getByRole('button', { name: '保存草稿' }).click()
  await phone.top.getByRole('navigation').getByRole('button', { name: '验收' }).click()
  const record = phone.top.locator('article').first()
  await expect(record).toContainText(/草稿.*#泥瓦验收墙砖平整，请放心。/)
  await record.getByRole('button', { name: '编辑' }).click()
  await submit.click()
  await expect(page.getByText('请选择验收状态')).toBeVisible()
  // all() takes the sections present at that moment and does not wait. The message checked just
  // before shows that the form is there by then.
  for (const point of await points.all()) await point.getByRole('button', { name: '通过', exact: true }).click()
  // The first point alone gets a photo, so the next message must name the flatness, which belongs
  // to the second.
  await takePhoto(phone, points.nth(0))
  await submit.click()
  await expect(page.getByText('请上传平整度验收图片/视频')).toBeVisible()
  await takePhoto(phone, points.nth(1))
  await submit.click()

  await expect(record.getByRole('button', { name: '审核中' })).toBeVisible()
  await expect(record).toContainText('#泥瓦验收墙砖平整，请放心。')
  await expect(record).toContainText('全部合格，一次性完美解决')
  await expect(record.getByRole('button', { name: '查看图片' })).toHaveCount(1)
})

test('a broadcast waits as a draft, is sent back by its approver, corrected and passed', async ({ page, phone }) => {
  await openSite(phone)
  await phone.top.locator('footer').getByText('播报', { exact: true }).click()
  await chooseNode(phone, '播报节点', '墙地砖铺贴')
  await phone.top.getByRole('button', { name: '保存草稿' }).click()

  const record = phone.top.locator('article').first()
  await expect(record.getByRole('button', { name: '草稿' })).toBeVisible()
  await record.getByRole('button', { name: '编辑' }).click()
  await takePhoto(phone)
  await phone.top.getByRole('button', { name: '提交审核' }).click()
  await expect(record.getByRole('button', { name: '审核中' })).toBeVisible()

  const author = await phone.as(PROJECT_MANAGER)
  // Reads the site's first broadcast afresh at each call, so that the state before and after the
  // correction can be compared.
  const broadcast = async () =>
    (await author.post('/broadcast/page', { projectId: SITE, pageNo: 1, pageSize: 1 })).records[0]
  const sent = await broadcast()

  await phone.decide(sent, 'refuse')
  const { id, processInstanceId } = sent
  // The refusal gives the author a task in the same process. The form needs its id along with
  // those of the broadcast and the process to send a correction.
  const { taskId } = await phone.taskOf(PROJECT_MANAGER, { processInstanceId })
  const returned = new URLSearchParams({ broadcastId: id, noProcessDef: 'yes', taskId, processInstanceId })
  await phone.open(`/pages-project/work-site/broadcast/index?${returned}`)
  await phone.top.getByPlaceholder('请输入播报内容').fill('墙砖已贴至窗台。')
  await phone.top.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  // The same id shows that the correction changed the refused broadcast and did not add another.
  expect(await broadcast()).toMatchObject({ id, content: '墙砖已贴至窗台。', auditStatus: 'auditing' })

  // The record read before the refusal still serves here, as the corrected broadcast has the same
  // id.
  await phone.decide(sent, 'agree')
  await phone.open(`/pages-project/project-detail/index?id=${SITE}&tableType=myServe`)
  await expect(record.getByRole('button', { name: '审核通过' })).toBeVisible()
})

test('a form keeps what was written: unloaded records are not saved, unsaved ones not left by accident', async ({
  page,
  phone,
}) => {
  await openSite(phone)
  // One failure is enough: the first attempt to open a record fails, and the retry further down
  // gets through.
  await page.route('**/broadcast/detail*', (route) => route.abort(), { times: 1 })
  // The form's own text arrives while the user is already writing.
  await page.route('**/tenantParam/list*', async (route) => {
    await phone.top.getByPlaceholder('请输入播报内容').fill('今日贴砖')
    await route.continue()
  })
  // The wait is set up before the click, since an answer that came earlier would be missed. The
  // typing is done before the request goes on, so it precedes the form's own text.
  const ownText = page.waitForResponse('**/tenantParam/list*')
  await phone.top.locator('footer').getByText('播报', { exact: true }).click()
  await ownText
  await page.goBack()
  await page.getByText('继续填写').click()
  await expect(phone.top.getByPlaceholder('请输入播报内容')).toHaveValue('今日贴砖')
  await page.goBack()
  await page.getByText('离开', { exact: true }).click()

  // Records are drawn as one comes near them.
  await phone.top.locator('article').last().scrollIntoViewIfNeeded()
  await phone.top.getByRole('button', { name: '编辑' }).first().click()
  await expect(phone.top.getByText('加载失败')).toBeVisible()
  // Without a submit button, the empty form of a record that failed to load cannot be sent over
  // the stored one.
  await expect(phone.top.getByRole('button', { name: '提交' })).toHaveCount(0)
  await phone.top.getByRole('button', { name: '点击重试' }).click()
  await expect(phone.top.getByPlaceholder('请输入播报内容')).not.toHaveValue('')
})

test('a postponement explains itself to the owner, also when its approver changes the days', async ({
  browser,
  phone,
}) => {
  await openSite(phone)
  await postpone(phone)

  // A page opened straight from the browser has a context of its own, so the approver's sign-in
  // does not replace the author's.
  const approver = new Phone(await browser.newPage())
  await approver.signIn(MANAGER)
  await approver.open('/pages-flow/index')
  await approver.top
    .getByRole('button', { name: /提交的延期申请/ })
    .first()
    .click()
  // The request was for three days and the approver grants five. The stored explanation must
  // follow: one that still spoke of three days would contradict delayDay.
  await approver.top.getByPlaceholder('请输入延期天数').fill('5')
  await approver.top.getByRole('button', { name: '立即审核' }).click()
  await approver.top.getByRole('button', { name: '确定' }).click()
  await expect(approver.page.getByText('操作成功')).toBeVisible()

  const author = await phone.as(PROJECT_MANAGER)
  const { records } = await author.post('/project/taskDelay/page', { projectId: SITE, pageNo: 1, pageSize: 1 })
  expect(records[0]).toMatchObject({ delayDay: '5', auditStatus: 'pass' })
  expect(records[0].content).toContain('延期5天竣工')
})

test('a site is stopped, postponed and resumed', async ({ page, phone }) => {
  await openSite(phone)
  const author = await phone.as(PROJECT_MANAGER)
  // Fetches the newest entry of either kind, the stop or the postponement, in the form that decide
  // takes.
  const latest = async (path: string) =>
    (await author.post(path, { projectId: SITE, pageNo: 1, pageSize: 1 })).records[0]
  // The planned finish of the last task stands for the end of the whole site. It is a time in
  // milliseconds, as the sum further down shows.
  const planEnd = async () => (await author.post('/projectTask/list', { projectId: SITE })).at(-1).planFinishDt
  const end = await planEnd()

  await chooseOperation(phone, '停工')
  await phone.top.getByText('停工原因').click()
  await phone.top.getByRole('button', { name: '确认' }).click()
  await expect(phone.top.getByPlaceholder('输入停工说明')).toHaveValue(
    /^尊敬的业主，因业主原因，您家项目将在[\d-]+停工$/,
  )
  await phone.top.getByRole('button', { name: '提交审核' }).click()
  await page.getByText('确定', { exact: true }).click()
  const stop = phone.top.locator('article').first()
  await expect(stop.getByRole('button', { name: '审核中' })).toBeVisible()
  await expect(stop).toContainText('停工原因业主原因')
  await phone.decide(await latest('/stopReturnWork/selectInfoPage'), 'agree')

  // The stop was approved outside this page, so the page learns of it by loading again.
  await page.reload()
  await expect(phone.top.getByText('已停工')).toBeVisible()
  await postpone(phone)
  await phone.decide(await latest('/project/taskDelay/page'), 'agree')
  // Three days are 3 × 86,400,000 = 259,200,000 ms. The end may move further than that, but not
  // less.
  expect(await planEnd()).toBeGreaterThanOrEqual(end + 3 * 86_400_000)

  await phone.top.getByText('项目播报').click()
  await phone.top.getByRole('button', { name: '停工', exact: true }).click()
  await stop.getByRole('button', { name: '立即复工' }).click()
  await phone.top.getByRole('button', { name: '提交' }).click()
  await page.getByText('确定', { exact: true }).click()
  // The resumption is an article nested in that of the stop, and with it the button for resuming
  // has to go.
  await expect(stop.locator('article')).toContainText('复工日期')
  await expect(stop.getByRole('button', { name: '立即复工' })).toHaveCount(0)
  await expect(phone.top.getByText('已停工')).toHaveCount(0)
})

test('a fine names its offence, its price and who pays it', async ({ page, phone }) => {
  await openSite(phone)
  await chooseOperation(phone, '罚单')
  await phone.top.getByText('选择节点').click()
  // Nothing is picked before confirming, so the node offered first is taken; the ticket later
  // names it as 水电辅材.
  await phone.top.getByRole('button', { name: '确认' }).click()
  await phone.top.getByPlaceholder('请输入处罚金额').fill('150.5')
  await phone.top.getByPlaceholder('请输入罚单内容').fill('现场吸烟')
  await phone.top.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请选择罚单对象')).toBeVisible()

  await phone.top.getByText('罚单对象').click()
  await phone.top.getByText('劳务工人').first().click()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await phone.top.getByRole('button', { name: '提交' }).click()
  const ticket = phone.top.locator('article').first()
  // The pattern wants at least one character after the last label, so a ticket without the name of
  // its payer fails.
  await expect(ticket).toContainText(/#水电辅材.*罚单金额150.5罚单内容现场吸烟罚单对象\S+/)
})

test('an inspection finds a fault, which is repaired, approved and signed off', async ({ page, phone }) => {
  await openSite(phone)
  await phone.top.locator('footer').getByText('巡检', { exact: true }).click()
  await chooseNode(phone, '巡检节点', '墙地砖铺贴')
  const craft = phone.top.locator('form section', { hasText: '工艺工法检查' })
  // The place of the photo matters: it goes into the field for failed items, and the notice then
  // starts with the text that this check was not passed.
  await takePhoto(phone, craft.locator('[data-field=不合格项]'))
  await phone.top.getByRole('button', { name: '提交审核' }).click()
  await expect(page.getByText('请选择工期检查')).toBeVisible()
  await phone.top.getByText('不符合工期').click()
  await phone.top.getByRole('button', { name: '提交审核' }).click()
  await page.getByRole('button', { name: '发起整改' }).click()

  const fault = phone.top.getByPlaceholder('请输入整改内容')
  await expect(fault).toHaveValue('工艺工法检查不合格')
  // Phones load the app anew when the camera needs their memory.
  await page.reload()
  await expect(fault).toHaveValue('工艺工法检查不合格')
  await phone.top.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('请选择整改时间')).toBeVisible()
  await phone.top.getByText('处理交期').click()
  await phone.top.getByRole('button', { name: '确认' }).click()
  await phone.top.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()

  const siteWithNotices = `/pages-project/project-detail/index?id=${SITE}&tableType=myServe&momentType=rectification`
  await phone.open(siteWithNotices)
  const notice = phone.top.locator('article').first()
  await expect(notice.getByLabel('待整改')).toBeVisible()
  await notice.getByRole('button', { name: '立即整改' }).click()
  const repair = phone.top.getByPlaceholder('输入整改描述')
  // A lone space must count as no answer, or a repair could be sent in without a description.
  await repair.fill(' ')
  await phone.top.getByRole('button', { name: '提交审核' }).click()
  await expect(page.getByText('请填写整改结果')).toBeVisible()
  await repair.fill('已重新铺贴')
  await phone.top.getByRole('button', { name: '提交审核' }).click()
  await expect(notice.getByRole('button', { name: '待审核' })).toBeVisible()
  await expect(notice).toContainText('整改后：已重新铺贴')

  const author = await phone.as(PROJECT_MANAGER)
  const query = { projectId: SITE, pageNo: 1, pageSize: 1 }
  const [repaired] = (await author.post('/rectification/selectInfoPage', query)).records
  // The notice is approved past the page, which is therefore opened again before its new state is
  // checked.
  await phone.decide(repaired, 'agree')
  await phone.open(siteWithNotices)
  await expect(notice.getByLabel('已整改')).toBeVisible()
  await expect(notice.getByRole('button', { name: '发起签字' })).toBeVisible()

  // The owner signs on a phone of his own.
  const signaturePicture = { name: '签名.png', suffix: '.png', path: 'VELK/images/people/signature.png' }
  // The signature is tied to the notice by its id, the same one that was just approved.
  await author.post('/signature/submit', { businessId: repaired.id, businessType: 'RECTIFICATION', signaturePicture })
  await phone.open(siteWithNotices)
  await expect(notice).toContainText('业主签字')
  await expect(notice.getByRole('button', { name: '转发到微信' })).toBeVisible()
})
