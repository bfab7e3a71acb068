import { gzipSync } from 'node:zlib'
import { findChromium, installPackages } from './tools.mjs'

/** What a slow phone feels. Figures to compare from change to change, not a test. */

const PHONE = '13800000002'
const PASSWORD = 'Home2027'
const LOGIN = '/pages-mine/login/Login'
const SITES = '/pages/project/ProjectB?currentTab=worksite'
const CPU_SLOWDOWN = 4
const ROWS = 1000
const VISITS = 50
/** Nobody taps a list before having looked at it. */
const LOOK_MS = 2000
const FRAME_MS = 1000 / 60

installPackages()
const { build, preview } = await import('vite')
const { chromium } = await import('@playwright/test')

await build({ logLevel: 'warn' })
const server = await preview({ preview: { port: 0 } })
const origin = server.resolvedUrls.local[0].replace(/\/$/, '')
const browser = await chromium.launch({ executablePath: findChromium() })

const print = (name, value) => console.log(`${name.padEnd(58)} ${value}`)
const kilobytes = (bytes) => `${(bytes / 1024).toFixed(1)} KB`

async function newPhone() {
  const context = await browser.newContext({
    baseURL: origin,
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
  })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  return { page, devtools }
}

async function signedInPhone() {
  const phone = await newPhone()
  const { request } = phone.page
  const data = { userType: 'BUSINESS', authType: 'PhonePassword', phone: PHONE, password: PASSWORD }
  const { data: token } = await (await request.post('/service/auth/login', { data })).json()
  const answer = await request.get('/service/user/getCurrentUser', { headers: { Authorization: token } })
  const { data: userInfo } = await answer.json()
  await phone.page.addInitScript(
    (state) => {
      localStorage.Authorization = state.Authorization
      localStorage.userState = JSON.stringify(state)
    },
    { Authorization: token, userInfo, userType: userInfo.userType },
  )
  return phone
}

async function firstScreen() {
  const { page } = await newPhone()
  const sizes = []
  page.on('response', (response) => {
    if (/\.(js|css)$/.test(new URL(response.url()).pathname)) {
      sizes.push(response.body().then((body) => gzipSync(body).length))
    }
  })
  const started = Date.now()
  await page.goto(LOGIN)
  await page.locator('input').first().waitFor()
  print('Log-in page, from the address to its first field', `${Date.now() - started} ms`)
  const bytes = (await Promise.all(sizes)).reduce((sum, size) => sum + size, 0)
  print(`Its scripts and styles, compressed (${sizes.length} files)`, kilobytes(bytes))
}

const busySeconds = async (devtools) => {
  const { metrics } = await devtools.send('Performance.getMetrics')
  const read = (name) => metrics.find((metric) => metric.name === name).value
  return read('ScriptDuration') + read('LayoutDuration') + read('RecalcStyleDuration')
}

/** Puts the top page's finished HTML into the document as text, until `remove` is called. */
async function showStill(page) {
  const still = await page.evaluateHandle(() => {
    const top = [...document.querySelectorAll('section[data-page]')].at(-1)
    return { html: top.outerHTML, place: top.parentElement }
  })
  return {
    show: () =>
      still.evaluate(async (copy) => {
        const holder = document.createElement('div')
        holder.innerHTML = copy.html
        copy.node = holder.firstElementChild
        copy.place.append(copy.node)
        await new Promise((done) => requestAnimationFrame(() => setTimeout(done, 100)))
      }),
    remove: () => still.evaluate((copy) => copy.node.remove()),
  }
}

const firstSite = (page) => page.locator('[data-page="project"] article').first().getByRole('button').first()

async function openedPage() {
  const { page, devtools } = await signedInPhone()
  await page.goto(SITES)
  const site = firstSite(page)
  await site.waitFor()
  await page.waitForTimeout(LOOK_MS)
  await devtools.send('Performance.enable')
  const visit = async () => {
    await site.tap()
    await page.locator('[data-page="project-detail"]').waitFor()
    await page.waitForTimeout(600)
  }
  const leave = async () => {
    await page.goBack()
    await page.locator('[data-page="project-detail"]').waitFor({ state: 'detached' })
    await page.waitForTimeout(600)
  }
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  const cost = async (work) => {
    const before = await busySeconds(devtools)
    await work()
    return Math.round(((await busySeconds(devtools)) - before) * 1000)
  }
  const first = await cost(visit)
  const still = await showStill(page)
  const stillCost = await cost(still.show)
  await still.remove()
  await leave()
  const again = await cost(visit)
  await leave()
  const compared = (spent) => `${spent} ms, ${(spent / stillCost).toFixed(1)} times its still HTML`
  print(`Script and layout to open a site, ${CPU_SLOWDOWN}× slower, first time`, compared(first))
  print('… and again', compared(again))

  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  const heap = async () => {
    await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize
  }
  const before = await heap()
  for (let count = 0; count < VISITS; count++) {
    await visit()
    await leave()
  }
  print(`Memory kept after ${VISITS} pages opened and closed`, kilobytes((await heap()) - before))
}

async function longList() {
  const { page, devtools } = await signedInPhone()
  await page.route('**/projectInfo/page', async (route) => {
    const response = await route.fetch()
    const reply = await response.json()
    const rows = reply.data.records
    const records = Array.from({ length: ROWS }, (_, index) => ({ ...rows[index % rows.length], id: `${index}` }))
    await route.fulfill({ json: { ...reply, data: { records, total: ROWS } } })
  })
  await page.goto(SITES)
  await firstSite(page).waitFor()
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  print(`Frames dropped while scrolling ${ROWS} rows, ${CPU_SLOWDOWN}× slower`, await droppedFrames(page, devtools))
  await page.evaluate(() => {
    // The same rows without their application.
    const top = [...document.querySelectorAll('section[data-page]')].at(-1)
    top.outerHTML = String(top.outerHTML)
  })
  print('… and as still HTML', await droppedFrames(page, devtools))
}

async function droppedFrames(page, devtools) {
  await page.evaluate(() => {
    window.frames_ = []
    const note = (time) => {
      window.frames_.push(time)
      window.noting_ = requestAnimationFrame(note)
    }
    requestAnimationFrame(note)
  })
  await devtools.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance: -12_000, speed: 4000 })
  const times = await page.evaluate(() => {
    cancelAnimationFrame(window.noting_)
    return window.frames_
  })
  const gaps = times.slice(1).map((time, index) => time - times[index])
  return `${gaps.filter((gap) => gap > 2 * FRAME_MS).length} of ${gaps.length}`
}

await firstScreen()
await openedPage()
await longList()
await browser.close()
await server.close()
process.exit()
