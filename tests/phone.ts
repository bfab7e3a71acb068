import { readFileSync } from 'node:fs'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { test as base, type Page } from '@playwright/test'
import { Hono } from 'hono'
import { createService } from '../server/index.ts'
import { isServicePath } from '../server/paths.ts'

export { expect } from '@playwright/test'

export const PROJECT_MANAGER = '13800000001'
export const MANAGER = '13800000002'
export const GUIDE = '13800000003'
export const PASSWORD = 'Home2027'
export const SMS_CODE = '246810'

const settings = Object.fromEntries(
  readFileSync('.env', 'utf8')
    .split('\n')
    .filter((line) => /^\w+=/.test(line))
    .map((line) => [line.slice(0, line.indexOf('=')), line.slice(line.indexOf('=') + 1)]),
)

/** The built app and a local service of its own, in its first state. */
function startApp() {
  const app = new Hono()
  app.route('/', createService({ log: console.warn, messageKey: settings.VITE_MESSAGE_SECRET_KEY }))
  const site = new Hono()
  site.use('*', serveStatic({ root: 'dist' }))
  site.get('*', serveStatic({ root: 'dist', path: 'index.html' }))
  const isService = (url: string) => isServicePath(new URL(url).pathname)
  return serve({ port: 0, fetch: (request) => (isService(request.url) ? app : site).fetch(request) })
}

export class Phone {
  constructor(readonly page: Page) {}

  /** The page on top of the stack. */
  get top() {
    return this.page.locator('section[data-page]:not([inert])').last()
  }

  /** Holds a session, as after a log-in and a restart; the way through the log-in page has tests of its own. */
  async signIn(phone: string) {
    const call = async (path: string, data?: object, token = '') => {
      const headers = { Authorization: token }
      const url = `/service${path}`
      const answer = await (data
        ? this.page.request.post(url, { data, headers })
        : this.page.request.get(url, { headers }))
      return answer.json()
    }
    const logIn = (data: object) => call('/auth/login', { userType: 'BUSINESS', ...data })
    let reply = await logIn({ authType: 'PhonePassword', phone, password: PASSWORD })
    if (reply.code === '500005') {
      const { users, code } = reply.data
      reply = await logIn({ authType: 'MultiUser', user: users[0].id, verifyCode: code })
    }
    const token = reply.data as string
    const { data: userInfo } = await call('/user/getCurrentUser', undefined, token)
    const { data: tenantInfo } = await call('/tenant/manager/currentTenant', undefined, token)
    const session = { Authorization: token, userInfo, tenantInfo, userType: userInfo.userType }
    await this.page.addInitScript((state) => {
      if (sessionStorage.signedIn) return
      sessionStorage.signedIn = 'yes'
      localStorage.Authorization = state.Authorization
      localStorage.userState = JSON.stringify(state)
    }, session)
  }

  async open(path: string) {
    await this.page.goto(path)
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
