/*
 * Drives the approval pages in a browser, from the list of tasks through a document to the
 * decision. A test signs in, reaches a document through the list or by an id from phone.taskOf,
 * and then works on phone.top. What the pages show is checked against requests caught on page and,
 * after a refusal, against the records the server returns. Routes, listeners and waits are set up
 * ahead of the action that triggers them, because they miss whatever went out earlier.
 */
import { expect, MANAGER, PROJECT_MANAGER, test, type Phone } from './phone.ts'

/** Opens the first broadcast among the approvals, however many others stand above it. */
async function openBroadcast({ top }: Phone) {
  const task = top.getByRole('button', { name: /提交的工地播报/ }).first()
  // The list loads further tasks as it is scrolled, so one scroll may not reach a broadcast. Each
  // attempt scrolls to the present end and looks for 500 ms; toPass repeats both until the task
  // shows. With the default timeout the first miss would spend far longer before the next scroll.
  await expect(async () => {
    await top.locator('.tz-scroll-list').evaluate((list) => list.scrollTo(0, list.scrollHeight))
    await expect(task).toBeVisible({ timeout: 500 })
  }).toPass()
  await task.click()
}

test('an approver corrects a document and decides it once', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-flow/index')
  await openBroadcast(phone)
  await phone.top.getByPlaceholder('请输入播报内容').fill('墙砖已贴至窗台。')
  await phone.top.getByRole('button', { name: '立即审核' }).click()

  // Refusing needs a written opinion. Confirming without one brings only the message and leaves
  // the page open, so the test can still switch to approval.
  await phone.top.getByRole('button', { name: '不通过', exact: true }).click()
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请输入审批意见')).toBeVisible()
  // Playwright matches names by substring, so without exact 通过 would also find 不通过, and the click
  // would fail on two matches. Choosing approval fills in 同意 by itself.
  await phone.top.getByRole('button', { name: '通过', exact: true }).click()
  await expect(phone.top.getByPlaceholder('请输入审批意见')).toHaveValue('同意')
  // The wait starts before the click, as the event could otherwise fire unheard. The promise is
  // awaited only once the button has been pressed.
  const chooser = page.waitForEvent('filechooser')
  await phone.top.getByRole('button', { name: '添加附件' }).click()
  await (await chooser).setFiles({ name: '验收标准.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.5') })

  // Collecting starts after the refusal that was stopped, and goes on through two clicks in one go
  // and a third after the success message. The single entry expected below therefore covers all
  // three.
  const decisions: Record<string, string>[] = []
  page.on('request', (request) => {
    if (request.url().endsWith('/api/workflow/agree')) decisions.push(request.postDataJSON())
  })
  // The toast covers the page, but a quick second tap can come before it.
  await phone.top
    .getByRole('button', { name: '确定' })
    .evaluate((button: HTMLElement) => (button.click(), button.click()))
  await expect(page.getByText('操作成功')).toBeVisible()
  // Clicking inside the page skips Playwright's check that nothing covers the button, which the
  // toast would otherwise hold up.
  await phone.top.getByRole('button', { name: '确定' }).evaluate((button: HTMLElement) => button.click())

  await expect(phone.top.getByRole('tab', { name: '待审' })).toBeVisible()
  expect(decisions).toHaveLength(1)
  // formDataJson is a JSON string inside the JSON body and needs parsing a second time. The id is
  // split off because its value varies and only has to be there.
  const { id, ...sent } = JSON.parse(decisions[0]!.formDataJson!)
  expect(sent).toMatchObject({ content: '墙砖已贴至窗台。', visible: expect.any(Number), status: 1 })
  expect(id).toBeTruthy()
  // The processInstanceId identifies the decided document in both lists: it must be gone from 待审
  // and turn up under 已审.
  await expect(phone.top.getByText(decisions[0]!.processInstanceId!)).toHaveCount(0)
  await phone.top.getByRole('tab', { name: '已审' }).click()
  await phone.top.getByText(decisions[0]!.processInstanceId!).click()
  await expect(phone.top.getByText('墙砖已贴至窗台。')).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '立即审核' })).toHaveCount(0)
  await phone.top.getByRole('tab', { name: '审核日志' }).click()
  await expect(phone.top.getByText('系统管理员（同意）')).toBeVisible()
  await expect(phone.top.getByText('验收标准.pdf')).toBeVisible()
})

test('what an approver has emptied can’t pass, but it can be refused', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  const decide = phone.top.getByRole('button', { name: '立即审核' })
  // Each row holds the audit type, the label of the field to empty and the message expected. The
  // first two share a message although their labels differ.
  const cases = [
    ['合同审核', '合同金额', '请输入合同金额'],
    ['项目变更', '变更金额', '请输入合同金额'],
    ['收退款', '收款金额', '请输入收款金额'],
    ['项目请款', '请款金额', '请输入金额'],
    ['延期申请', '延期天数', '请输入延期天数'],
  ] as const
  for (const [auditType, field, said] of cases) {
    const { id } = await phone.taskOf(MANAGER, { auditType })
    await phone.open(`/pages-flow/details?id=${id}`)
    await phone.top.getByLabel(field).fill('')
    await decide.click()
    // All five cases run in one test, so auditType is passed as the label that tells a failure
    // report which of them broke.
    await expect(page.getByText(said, { exact: true }), auditType).toBeVisible()
    // Being somewhere in the page is not enough: the field has to be on screen, so that the
    // approver sees what is lacking.
    await expect(phone.top.getByLabel(field)).toBeInViewport()
  }

  const { id, processInstanceId } = await phone.taskOf(MANAGER, { auditType: '合同审核' })
  await phone.open(`/pages-flow/details?id=${id}`)
  await phone.top.getByRole('button', { name: '清空收款计划' }).click()
  await decide.click()
  await expect(page.getByText('请输入收款计划')).toBeVisible()
  await phone.top.getByRole('button', { name: '不通过' }).click()
  // With the plan emptied, refusal is the only choice offered. Here too exact matters, since a
  // substring match would count 不通过 and never reach zero.
  await expect(phone.top.getByRole('button', { name: '通过', exact: true })).toHaveCount(0)
  await phone.top.getByPlaceholder('请输入审批意见').fill('缺少收款计划')
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('操作成功')).toBeVisible()
  // Back with its initiator as it was.
  const manager = await phone.as(MANAGER)
  // The outcome is read from the server, as the success message alone says nothing about what was
  // stored. businessKey then leads from the process to its contract.
  const { processStatus, businessKey } = await manager.get(
    `/workflowProcessInstance/infoByProcessInstanceId?processInstanceId=${processInstanceId}`,
  )
  expect(processStatus).toBe('审核不通过')
  const contract = await manager.get(`/customer/contract/info?id=${businessKey}`)
  // The plan was emptied only in the approver's form. A refusal must not write that gap into the
  // contract, so the entries are still expected here.
  expect(contract.planList).not.toHaveLength(0)
})

test('nothing is decided before the document has loaded, and no page of the list is skipped', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const pages: number[] = []
  await page.route('**/workflowTaskInfo/pageByCriteria', async (route) => {
    const { pageNo } = route.request().postDataJSON()
    pages.push(pageNo)
    // Only the first request for page 2 fails. The number has already been pushed, so the count is
    // 1 for [1, 2], which aborts, and 2 for [1, 2, 2], which goes through.
    await (pages.filter((page) => page === 2).length === 1 && pageNo === 2 ? route.abort() : route.continue())
  })
  await phone.open('/pages-flow/index')
  const list = phone.top.locator('.tz-scroll-list')
  // The first page brings ten tasks. Scrolling before they stand there would move nothing and ask
  // for no second page.
  await expect(list.getByRole('button', { name: /提交的/ })).toHaveCount(10)
  await list.evaluate((element) => element.scrollTo(0, element.scrollHeight))
  await list.getByText('加载失败').click()
  // The retry has to ask for page 2 again; going on to 3 would lose ten tasks unnoticed. The slice
  // leaves out whatever is loaded later, and polling allows for the request following the click.
  await expect.poll(() => pages.slice(0, 3)).toEqual([1, 2, 2])

  // One failure only, so that the retry further down gets the real document.
  await page.route('**/broadcast/detail*', (route) => route.abort(), { times: 1 })
  await openBroadcast(phone)
  await expect(phone.top.getByText('单据加载失败')).toBeVisible()
  const decide = phone.top.getByRole('button', { name: '立即审核' })
  // Checked after the error has appeared, since on a page that is still loading the missing button
  // would prove nothing.
  await expect(decide).toHaveCount(0)
  await phone.top.getByRole('button', { name: '点击重试' }).click()
  await expect(phone.top.getByPlaceholder('请输入播报内容')).toBeVisible()
  await decide.click()
  await expect(phone.top.getByText('审核类型')).toBeVisible()
})

test('corrections outlive a reload, and nothing is decided without them', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-flow/index')
  await openBroadcast(phone)
  await phone.top.getByPlaceholder('请输入播报内容').fill('墙砖已贴至窗台。')
  await phone.top.getByRole('button', { name: '立即审核' }).click()
  await expect(phone.top.getByText('审核类型')).toBeVisible()

  // A reload drops everything held in memory, so the text found in the request below can only come
  // from what was kept in storage.
  await page.reload()
  const decision = page.waitForRequest('**/api/workflow/agree')
  // The request is aborted but its body can still be read. The task stays undecided, which the
  // second half of the test relies on.
  await page.route('**/api/workflow/agree', (route) => route.abort())
  await phone.top.getByRole('button', { name: '确定' }).click()
  expect((await decision).postDataJSON().formDataJson).toContain('墙砖已贴至窗台。')

  // Without the stored corrections the decision page can't tell what would be approved. It has to
  // lead back to the document instead of sending a decision that lacks them.
  await page.evaluate(() => localStorage.removeItem('auditFormDataJson'))
  await page.reload()
  await expect(page.getByText('请核对单据后重新审核')).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '立即审核' })).toBeVisible()
})

test('a task that somebody else has decided is shown as it stands now', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-flow/index')
  await openBroadcast(phone)
  await phone.top.getByRole('button', { name: '立即审核' }).click()
  await expect(phone.top.getByText('审核类型')).toBeVisible()
  // Sends the decision past the open page, with the ids from its address and the token from its
  // storage. The page learns nothing of it, so its own confirmation afterwards comes second and is
  // turned down.
  await page.evaluate(async () => {
    const { taskId, processInstanceId } = Object.fromEntries(new URLSearchParams(location.search))
    const headers = { Authorization: localStorage.Authorization, 'Content-Type': 'application/json' }
    const body = JSON.stringify({ taskId, processInstanceId, comments: '同意' })
    await fetch('/service/api/workflow/agree', { method: 'POST', headers, body })
  })
  await phone.top.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('该任务已处理').first()).toBeVisible()
  await expect(phone.top.getByAltText('审核通过')).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '立即审核' })).toHaveCount(0)
})

test('only whose turn it is may decide a document or edit it again; the others read it', async ({ page, phone }) => {
  const waiting = await phone.taskOf(MANAGER, { auditType: '工地播报' })
  const returned = await phone.taskOf(PROJECT_MANAGER, { auditType: '工地播报' })
  const content = phone.top.getByText('【今日工作】')
  // One locator stands for both buttons, so a count of zero rules out deciding and editing alike.
  const footer = phone.top.getByRole('button', { name: /立即审核|重新编辑/ })

  await phone.signIn(PROJECT_MANAGER)
  await phone.open(`/pages-flow/details?id=${returned.id}`)
  await expect(footer).toHaveText('重新编辑')
  await phone.open(`/pages-flow/details?id=${waiting.id}`)
  // The text has to be there first; otherwise the two counts of zero would also hold on a page
  // that has not loaded yet.
  await expect(content).toBeVisible()
  await expect(phone.top.getByPlaceholder('请输入播报内容')).toHaveCount(0)
  await expect(footer).toHaveCount(0)

  // What an approver has left on this phone opens the decision to nobody else.
  const { id, taskId, processInstanceId } = waiting
  // The entry names exactly this task, as process and task id joined by a slash. The decision page
  // thus finds corrections that fit, and whose turn it is remains the only ground for turning the
  // user away.
  const kept = JSON.stringify({ task: `${processInstanceId}/${taskId}`, formData: '' })
  await page.evaluate((kept) => localStorage.setItem('auditFormDataJson', kept), kept)
  await phone.open(`/pages-flow/check?${new URLSearchParams({ id, taskId, processInstanceId })}`)
  await expect(page.getByText('该单据现在不由您审核')).toBeVisible()
  await expect(content).toBeVisible()
  await expect(footer).toHaveCount(0)
})

test('an approver comes back to the corrections, or to what a colleague has decided meanwhile', async ({
  page,
  phone,
}) => {
  await phone.signIn(MANAGER)
  const task = await phone.taskOf(MANAGER, { auditType: '工地播报' })
  // The reply reports success but carries no task. The page must treat that like a failed load and
  // offer a retry, which then gets the real answer.
  await page.route('**/workflowTaskInfo/info*', (route) => route.fulfill({ json: { status: true, data: null } }), {
    times: 1,
  })
  await phone.open(`/pages-flow/details?id=${task.id}`)
  await phone.top.getByRole('button', { name: '点击重试' }).click()
  const content = phone.top.getByPlaceholder('请输入播报内容')
  await content.fill('墙砖已贴至窗台。')

  // Counting starts once the document is loaded and edited, so any further request for it would
  // mean that the corrections were about to be overwritten.
  let loaded = 0
  page.on('request', (request) => void (request.url().includes('/broadcast/detail') && loaded++))
  const lookAtSite = async () => {
    await phone.top.getByText('工地详情').click()
    await expect(phone.top).toHaveAttribute('data-page', 'project-detail')
  }
  const comeBack = async () => {
    // Waiting for the answer makes the checks look at the page after the task was asked for again,
    // not at the page as it was left.
    const asked = page.waitForResponse('**/workflowTaskInfo/info*')
    await page.goBack()
    await asked
  }
  await lookAtSite()
  await comeBack()
  await expect(content).toHaveValue('墙砖已贴至窗台。')
  await expect(phone.top.getByRole('button', { name: '立即审核' })).toBeEnabled()

  await lookAtSite()
  // Read before the refusal, because up to here nothing has changed and the first return must have
  // made do with the document already loaded.
  expect(loaded).toBe(0)
  await phone.decide(task, 'refuse')
  await comeBack()
  await expect(phone.top.getByAltText('审核不通过')).toBeVisible()
  await expect(content).toHaveCount(0)
  await expect(phone.top.getByRole('button', { name: '立即审核' })).toHaveCount(0)
})

test('documents that the phone does not show wait for the desk', async ({ page, phone }) => {
  await phone.signIn(MANAGER)
  await phone.open('/pages-flow/index')
  // The real answer is fetched and only its formCode replaced, so the rest of the task stays as
  // the server sent it and the notice can be put down to the form alone.
  await page.route('**/workflowTaskInfo/info*', async (route) => {
    const response = await route.fetch()
    const { data, ...reply } = await response.json()
    await route.fulfill({ response, json: { ...reply, data: { ...data, formCode: 'PROJECT_BROADCAST_FORM_NEW' } } })
  })
  await openBroadcast(phone)
  await expect(phone.top.getByText('请到PC端审核')).toBeVisible()
  await expect(phone.top.getByRole('button', { name: '立即审核' })).toHaveCount(0)
})

test('an employee applies for something, and once more when it was refused', async ({ page, phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open('/pages-flow/other-approval/index')
  const submit = phone.top.getByRole('button', { name: '提交审核' })
  // The remark is written first so that the check after the picker closes can show that choosing a
  // flow does not wipe it.
  await phone.top.getByPlaceholder('输入审核备注').fill('急用')
  await submit.click()
  await expect(page.getByText('请输入申请事项')).toBeVisible()
  await phone.top.getByPlaceholder('请输入申请事项').fill('申请报销停车费120元。')
  await phone.top.getByText('流程名称').click()
  await phone.top.locator('.van-picker-column__item').getByText('费用报销').click()
  await phone.top.getByText('确认').click()
  await expect(phone.top.getByPlaceholder('输入审核备注')).toHaveValue('急用')
  const request = page.waitForRequest('**/otherAuditContent/save')
  await submit.click()
  const { processStartInfo, ...application } = (await request).postDataJSON()
  // toEqual admits no further fields, so the application must consist of just these three, with an
  // empty array when nothing is attached.
  expect(application).toEqual({ name: '费用报销', content: '申请报销停车费120元。', attachmentList: [] })
  expect(processStartInfo).toMatchObject({ auditTypeEnum: 'OTHER_AUDIT', comment: '急用' })
  await expect(page.getByText('提交审核成功')).toBeVisible()

  await phone.open('/pages-flow/index?type=initiate')
  await phone.top
    .getByRole('button', { name: /提交的其他审核/ })
    .first()
    .click()
  await expect(phone.top.getByText('申请报销停车费120元。')).toBeVisible()

  // Without type=initiate the list holds what waits for the user. The first application there must
  // be a returned one, as the next step needs 重新编辑.
  await phone.open('/pages-flow/index')
  await phone.top
    .getByRole('button', { name: /提交的其他审核/ })
    .first()
    .click()
  await phone.top.getByRole('button', { name: '重新编辑' }).click()
  await phone.top.getByPlaceholder('请输入申请事项').fill('申请领用激光水平仪一台，用于翡翠湾工地。')
  await phone.top.getByRole('button', { name: '提交', exact: true }).click()
  await expect(phone.top.getByAltText('审核中')).toBeVisible()
  await expect(phone.top.getByText('用于翡翠湾工地')).toBeVisible()
})

test('an initiator edits a returned document and submits it again', async ({ phone }) => {
  await phone.signIn(PROJECT_MANAGER)
  await phone.open('/pages-flow/index')
  const returned = phone.top.getByRole('button', { name: /提交的工地播报/ }).first()
  // The text is read before the click because the locator searches anew each time. Once this task
  // is submitted, the first match would be another one or none.
  const name = await returned.textContent()
  await returned.click()
  await expect(phone.top.getByAltText('审核不通过')).toBeVisible()
  await expect(phone.top.getByPlaceholder('请输入播报内容')).toHaveCount(0)
  await phone.top.getByRole('button', { name: '重新编辑' }).click()
  await phone.top.getByPlaceholder('请输入播报内容').fill('已补拍照片。')
  await phone.top.getByRole('button', { name: '提交', exact: true }).click()

  await expect(phone.top.getByAltText('审核中')).toBeVisible()
  await expect(phone.top.getByText('已补拍照片。')).toBeVisible()
  await phone.page.goBack()
  await expect(phone.top.getByText(name!.trim())).toHaveCount(0)
})
