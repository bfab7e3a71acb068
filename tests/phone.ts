import { readFileSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { test as base, type Locator, type Page } from '@playwright/test'
import { Hono } from 'hono'
import { MANAGER, PASSWORD } from '../server/demo.ts'
import { createService } from '../server/index.ts'
import { isServicePath } from '../server/paths.ts'

export { expect } from '@playwright/test'
export * from '../server/demo.ts'

const settings = Object.fromEntries(
  readFileSync('.env', 'utf8')
    .split('\n')
    .filter((line) => /^\w+=/.test(line))
    .map((line) => [line.slice(0, line.indexOf('=')), line.slice(line.indexOf('=') + 1)]),
)

/**
 * The built app and a local service of its own, in its first state. Whatever the app asks for arrives twice, as when a
 * connection breaks before the answer and the browser sends again: nothing may happen twice.
 */
function startApp() {
  const app = new Hono()
  app.route('/', createService({ log: console.warn, messageKey: settings.VITE_MESSAGE_SECRET_KEY }))
  const site = new Hono()
  site.use('*', serveStatic({ root: 'dist' }))
  site.get('*', serveStatic({ root: 'dist', path: 'index.html' }))
  const isService = (url: string) => isServicePath(new URL(url).pathname)
  return serve({
    port: 0,
    async fetch(request) {
      if (!isService(request.url)) return site.fetch(request)
      if (request.headers.get('Sec-Fetch-Dest') === 'empty') await app.fetch(request.clone())
      return app.fetch(request)
    },
  })
}

interface Task {
  id: string
  taskId: string
  processInstanceId: string
  auditType: string
}

/** What an element says. One below the screen has no `innerText` before it is drawn. */
export const textOf = async (element: Locator) => ((await element.textContent()) ?? '').trim()

/** In the dialog of a company that may not be entered before that. */
export async function bindMall(page: Page) {
  await page.getByRole('button', { name: '点击绑定 KOVA 商场' }).click()
  await page.getByPlaceholder('请输入商场编码').fill('HZ001')
  await page.getByPlaceholder('请输入账号').fill('admin')
  await page.getByPlaceholder('请输入商场密码').fill(PASSWORD)
  await page.getByRole('button', { name: '登录授权' }).click()
  await page.getByRole('button', { name: '确定授权' }).click()
}

export class Phone {
  constructor(readonly page: Page) {}

  /** The page on top of the stack. */
  get top() {
    return this.page.locator('section[data-page]:not([inert])').last()
  }

  private async call(path: string, { data, token = '' }: { data?: object; token?: string }) {
    const options = { data, headers: { Authorization: token }, method: data ? 'POST' : 'GET' }
    return (await this.page.request.fetch(`/service${path}`, options)).json()
  }

  private async logIn(phone: string) {
    const logIn = (data: object) => this.call('/auth/login', { data: { userType: 'BUSINESS', ...data } })
    const reply = await logIn({ authType: 'PhonePassword', phone, password: PASSWORD })
    if (reply.code !== 500005) return reply.data as string
    const { users, code } = reply.data
    return (await logIn({ authType: 'MultiUser', user: users[0].id, verifyCode: code })).data as string
  }

  /** Holds a session, as after a log-in and a restart; the way through the log-in page has tests of its own. */
  async signIn(phone: string) {
    const token = await this.logIn(phone)
    const { data: userInfo } = await this.call('/user/getCurrentUser', { token })
    const { data: tenantInfo } = await this.call('/tenant/manager/currentTenant', { token })
    // What greets everybody once has been seen.
    await this.call('/versions/select/currentUser/newPopupVersion', { data: {}, token })
    await this.call('/proxy/mcs/popups/selectCurrentUserPopups', { data: {}, token })
    const session = { Authorization: token, userInfo, tenantInfo, userType: userInfo.userType }
    await this.page.addInitScript((state) => {
      if (sessionStorage.signedIn) return
      sessionStorage.signedIn = 'yes'
      localStorage.Authorization = state.Authorization
      localStorage.userState = JSON.stringify(state)
    }, session)
  }

  /** The session is held, but the app has yet to learn whose it is. */
  async forgetUser() {
    await this.page.addInitScript(() => {
      localStorage.userState = JSON.stringify({ ...JSON.parse(localStorage.userState), userInfo: null })
    })
  }

  async open(path: string) {
    await this.page.goto(path)
  }

  /** On the page for choosing people, which has been opened. */
  async choosePerson(name: string) {
    await this.top.getByRole('button', { name: '搜索' }).click()
    await this.top.getByPlaceholder('输入姓名/手机号搜索').fill(name)
    await this.page.keyboard.press('Enter')
    await this.top.getByRole('checkbox', { name }).click()
    await this.top.getByRole('button', { name: /^确定/ }).click()
  }

  /** Asks the service as somebody else at the same time; answers the data of its reply. */
  async as(phone: string) {
    const token = await this.logIn(phone)
    return {
      get: async (path: string) => (await this.call(path, { token })).data,
      post: async (path: string, data: object) => (await this.call(path, { data, token })).data,
    }
  }

  /** The approval that waits for somebody: that of a document, or the latest of a kind, as the app calls it. */
  async taskOf(
    phone: string,
    wanted: { processInstanceId?: string } | { auditType: string; startUser?: string },
  ): Promise<Task> {
    const user = await this.as(phone)
    const { records } = await user.post('/workflowTaskInfo/pageByCriteria', { auditStatus: '待审核', pageSize: 999 })
    return records.find((task: Task) =>
      Object.entries(wanted).every(([key, value]) => task[key as keyof Task] === value),
    )
  }

  /** Decides a document's approval as the manager. */
  async decide({ processInstanceId }: { processInstanceId?: string }, verdict: 'agree' | 'refuse') {
    const { taskId } = await this.taskOf(MANAGER, { processInstanceId })
    const manager = await this.as(MANAGER)
    await manager.post(`/api/workflow/${verdict}`, { taskId, processInstanceId, comments: '' })
  }
}

export const test = base.extend<{ phone: Phone }>({
  baseURL: async ({}, use) => {
    const server = startApp()
    await new Promise((resolve) => server.once('listening', resolve))
    await use(`http://localhost:${(server.address() as AddressInfo).port}`)
    server.close()
  },
  phone: async ({ page }, use) => {
    await use(new Phone(page))
  },
})
