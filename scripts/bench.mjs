/*
 * Measures the built app on an emulated phone and prints the figures line by line. It builds and
 * serves the app, starts one browser and runs the measures one after another, so that they don't
 * compete for the processor. Each measure works on phones of its own and, where it slows them
 * down, does so after they are set up. Processor cost is the difference between two readings of
 * the browser's counters; waiting time comes from a clock in the page or in this script.
 */
import { gzipSync } from 'node:zlib'
import { findChromium, installPackages } from './tools.mjs'

/**
 * What a slow phone feels: one with a quarter of this machine's speed, on 4G. Figures to compare from change to change,
 * not a test.
 */

const MANAGER = '13800000002'
const PASSWORD = 'Home2027'
/** Has more than a page of every kind of record. */
const SITE = '100130089'
const LOGIN = '/pages-mine/login/Login'
const WORKBENCH = '/pages/workbench/index'
const SITES = '/pages/project/ProjectB?currentTab=worksite'
const SITE_PAGE = `/pages-project/project-detail/index?id=${SITE}&tableType=myManage`
const CART = `/pages-project/work-site-blanking/shoppingCar?projectId=${SITE}&tableType=myManage`
const DEPARTMENTS = '/pages-common/dept-select/index'
const USUAL = [
  ...[WORKBENCH, SITES, SITE_PAGE, CART, '/pages-flow/index', '/pages-mine/message/index'],
  `/pages-flow/approval-list/index?projectId=${SITE}`,
  `/pages-project/work-site-blanking/index?projectId=${SITE}`,
]

const SLOWDOWN = 4
/**
 * DevTools wants bytes per second, hence the division of bits by 8: 9 Mbit/s down are 1,125,000
 * bytes, 1.5 Mbit/s up are 187,500. The latency is in milliseconds.
 */
const MOBILE_NET = { offline: false, latency: 100, downloadThroughput: 9e6 / 8, uploadThroughput: 1.5e6 / 8 }
const ROWS = 1000
const ROUNDS = 3
const VISITS = 50
/** By then a page has come to rest. */
const REST_MS = 1200
/** A page slides in for so long, and a little. */
const SLIDE_MS = 300
const FRAME_MS = 1000 / 60

// Has to run before the packages are imported. Static imports would be resolved before the first
// statement, when the packages may not be there yet.
installPackages()
const { build, preview } = await import('vite')
const { chromium } = await import('@playwright/test')

await build({ logLevel: 'warn' })
/**
 * Port 0 lets the system pick a free one, so the address is read back from the server. Its last
 * slash goes because the paths start with one.
 */
const server = await preview({ preview: { port: 0 } })
const origin = server.resolvedUrls.local[0].replace(/\/$/, '')
const browser = await chromium.launch({ executablePath: findChromium() })

const print = (name, value) => console.log(`${name.padEnd(60)} ${value}`)
const kilobytes = (bytes) => `${Math.round(bytes / 1024)} KB`
const milliseconds = (time) => `${Math.round(time)} ms`
/**
 * Sorts a copy and takes the middle: of 900, 400 and 500 it answers 500, so one slow round doesn't
 * move the figure. Of an even number of values it takes the upper middle one.
 */
const median = (values) => values.toSorted((one, other) => one - other)[Math.floor(values.length / 2)]

/**
 * A new context starts with empty storage and an empty cache, so no measure inherits a session or
 * files from another. The counters that `costOf` reads have to be enabled first.
 */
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
  await devtools.send('Performance.enable')
  return { page, devtools }
}

/**
 * Logs in through the service instead of the form, then plants the session with a script that runs
 * before the app's own. That script runs again at every navigation.
 */
async function signedInPhone() {
  const phone = await newPhone()
  const { request } = phone.page
  const data = { userType: 'BUSINESS', authType: 'PhonePassword', phone: MANAGER, password: PASSWORD }
  const { data: token } = await (await request.post('/service/auth/login', { data })).json()
  const answer = await request.get('/service/user/getCurrentUser', { headers: { Authorization: token } })
  const { data: userInfo } = await answer.json()
  await phone.page.addInitScript(
    (state) => {
      // From the first visit on, the app keeps the session itself.
      if (localStorage.Authorization) return
      // The token lies under its own key as plain text, the whole state beside it as JSON.
      localStorage.Authorization = state.Authorization
      localStorage.userState = JSON.stringify(state)
    },
    { Authorization: token, userInfo, userType: userInfo.userType },
  )
  return phone
}

const slowDown = ({ devtools }) => devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
const onMobileNet = ({ devtools }) => devtools.send('Network.emulateNetworkConditions', MOBILE_NET)

/** How long the page's thread is busy with something and what follows from it, and how often it computes styles. */
async function costOf({ page, devtools }, work) {
  const read = async () => {
    const { metrics } = await devtools.send('Performance.getMetrics')
    return Object.fromEntries(metrics.map(({ name, value }) => [name, value]))
  }
  const before = await read()
  await work()
  // Rendering and requests that the work set off go on after it has returned; they belong to its
  // cost.
  await page.waitForTimeout(REST_MS)
  const after = await read()
  // `TaskDuration` is in seconds and grows only while the thread is busy, so the pause itself adds
  // nothing: 1.2 before and 1.5 after make 300 ms.
  return {
    time: (after.TaskDuration - before.TaskDuration) * 1000,
    styles: after.RecalcStyleCount - before.RecalcStyleCount,
  }
}

/** Opens a page over the one in sight. Answers how long it takes until something of it is there. */
const open = ({ page }, path, selector) =>
  page.evaluate(
    async ([path, selector]) => {
      // The number of pages before is the index of the new one: with two open, it will be at 2.
      // Searching only there keeps a match in a page underneath from ending the wait. The check
      // runs once per frame, so the time is exact to about a frame.
      const pages = document.querySelectorAll('[data-page]').length
      const start = performance.now()
      window.phone.emit('newPath', { path })
      const isThere = () => [...document.querySelectorAll('[data-page]')][pages]?.querySelector(selector)
      while (!isThere()) await new Promise(requestAnimationFrame)
      return performance.now() - start
    },
    [path, selector],
  )

async function firstVisit() {
  const { page } = await newPhone()
  const sizes = []
  page.on('response', (response) => {
    if (/\.(js|css)$/.test(new URL(response.url()).pathname)) {
      // Compresses the body here, so the figure doesn't depend on how the preview server encodes
      // its answers. The promise is kept, not awaited, because the listener can't hold up the
      // page.
      sizes.push(response.body().then((body) => gzipSync(body).length))
    }
  })
  // What is fetched for later, while the user reads, doesn't count.
  await page.goto(LOGIN, { waitUntil: 'commit' })
  await page.locator('input').first().waitFor()
  // `Promise.all` takes the list as it is once the input is in sight. Responses that come later
  // are still pushed, but are neither awaited nor added.
  const files = await Promise.all(sizes)
  const bytes = files.reduce((sum, size) => sum + size, 0)
  print(`Scripts and styles of the log-in page, compressed (${files.length} files)`, kilobytes(bytes))
}

async function laterVisits() {
  for (const [name, path, content] of [
    ['Workbench', WORKBENCH, '.workbench'],
    ['A site by its link', SITE_PAGE, 'article'],
  ]) {
    const phone = await signedInPhone()
    const { page } = phone
    // Timed by this script's clock, because a navigation replaces the page and its clock with it.
    const visit = async () => {
      const start = Date.now()
      await page.goto(path, { waitUntil: 'commit' })
      await page.locator(content).first().waitFor()
      return Date.now() - start
    }
    // The first visit fills the cache at full speed and isn't timed. The slow processor and
    // network come after it, so the rounds show what a returning user waits for.
    await visit()
    await page.waitForTimeout(REST_MS)
    await slowDown(phone)
    await onMobileNet(phone)
    const times = []
    for (let round = 0; round < ROUNDS; round++) times.push(await visit())
    print(`${name}, visited again`, milliseconds(median(times)))
    await page.close()
  }
}

/** Puts the top page's finished HTML into the document as text. */
const showStill = ({ page }) =>
  page.evaluate(() => {
    // HTML parsed from text has no components behind it, so it costs only parsing, styles and
    // layout. That is the least the same picture can cost, against which `openedSite` sets the
    // real page.
    const top = [...document.querySelectorAll('[data-page]')].at(-1)
    const holder = document.createElement('div')
    holder.innerHTML = top.outerHTML
    top.parentElement.append(holder.firstElementChild)
  })

async function openedSite() {
  const rounds = []
  for (let round = 0; round < ROUNDS; round++) {
    const phone = await signedInPhone()
    await phone.page.goto(SITES)
    await phone.page.waitForTimeout(2 * REST_MS)
    await slowDown(phone)
    await onMobileNet(phone)
    let seen
    // `seen` ends with the first record, while the cost runs on until the page has come to rest.
    // It is handed out through a variable because `costOf` answers only its own figures.
    const cost = await costOf(phone, async () => (seen = await open(phone, SITE_PAGE, 'article')))
    // Has to follow the opening, since it copies the page that lies on top.
    const still = await costOf(phone, () => showStill(phone))
    rounds.push({ ...cost, seen, still: still.time })
    await phone.page.close()
  }
  // Every figure gets its own median, so the four may come from different rounds. The factor
  // printed below divides two of them: 900 ms against 300 ms is 3.0.
  const [time, still, styles, seen] = ['time', 'still', 'styles', 'seen'].map((name) =>
    median(rounds.map((round) => round[name])),
  )
  print(
    'Opening a site keeps the phone busy',
    `${milliseconds(time)}, ${(time / still).toFixed(1)} times its still HTML`,
  )
  print('… computes styles', `${styles} times`)
  print('… and shows its first record after', milliseconds(seen))
}

/** Pictures that haven't come yet, of all that are in sight while a site is scrolled. */
async function blankPictures() {
  const phone = await signedInPhone()
  await phone.page.goto(SITES)
  // The processor keeps its full speed here: the figure is about waiting for the network.
  await onMobileNet(phone)
  await open(phone, SITE_PAGE, 'article')
  await phone.page.waitForTimeout(REST_MS)
  await phone.page.evaluate(() => {
    window.seen_ = { all: 0, blank: 0 }
    // Looks once per frame and counts each picture anew, so a picture that is blank for ten frames
    // weighs ten times. The share thus tells how long pictures are blank, not just how many.
    const look = () => {
      for (const picture of document.querySelectorAll('[data-page=project-detail] .tz-image')) {
        const { top, bottom } = picture.getBoundingClientRect()
        // Skips what is wholly above or below the screen, and what shows `.no-picture`: it counts
        // neither as loaded nor as blank.
        if (bottom < 0 || top > innerHeight || picture.querySelector('.no-picture')) continue
        window.seen_.all++
        // Without an `img` the chain gives undefined, so such a picture counts as blank too.
        if (!picture.querySelector('img')?.complete) window.seen_.blank++
      }
      requestAnimationFrame(look)
    }
    look()
  })
  // A negative distance scrolls down. 6000 pixels at 800 a second take 7.5 seconds, during which
  // `look` keeps counting.
  await phone.devtools.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance: -6000, speed: 800 })
  const { all, blank } = await phone.page.evaluate(() => window.seen_)
  print('Pictures that are blank while a site is scrolled', `${((100 * blank) / all).toFixed(1)} %`)
  await phone.page.close()
}

/** Answers what the service does, with as many rows as a large company may have. */
async function multiply({ page }, operation, rowsOf) {
  await page.route(operation, async (route) => {
    const response = await route.fetch()
    const reply = await response.json()
    const rows = rowsOf(reply.data)
    // Repeats the service's rows in turn: of 30 rows, the copy at 30 is the first row again. Each
    // is a deep clone with its own id, `0` to `999`, since shared ids would make the copies one
    // and the same to the app. Where a row wraps a `materialCO`, the id belongs in there.
    const copies = Array.from({ length: ROWS }, (_, at) => {
      const row = structuredClone(rows[at % rows.length])
      const owner = row.materialCO ?? row
      owner.id = `${at}`
      return row
    })
    // Changes the array in place, because `rows` is a part of `reply`; a new array would never
    // reach the answer.
    rows.splice(0, rows.length, ...copies)
    if (reply.data.total) reply.data.total = ROWS
    await route.fulfill({ json: reply })
  })
}

async function longLists() {
  const lists = [
    [`A cart with ${ROWS} materials`, CART, '**/picking/cart/getByProjectId*', (lines) => lines],
    [`A picker with ${ROWS} departments`, DEPARTMENTS, '**/department/tree', (roots) => roots],
  ]
  for (const [name, path, operation, rowsOf] of lists) {
    const phone = await signedInPhone()
    await phone.page.goto(SITES)
    await phone.page.waitForTimeout(2 * REST_MS)
    await multiply(phone, operation, rowsOf)
    // The service knows no prices for materials that don't exist.
    await phone.page.route(/CostInfo|pricePreview/i, (route) => route.fulfill({ json: { status: true } }))
    await slowDown(phone)
    // Serves both as the sign that the list is there and as the target of the tap, so disabled
    // boxes are left out.
    const row = '[role=checkbox][aria-label]:not([aria-disabled=true])'
    const opened = await costOf(phone, () => open(phone, path, row))
    const tapped = await costOf(phone, () => phone.page.locator(row).first().tap())
    print(name, `opens in ${milliseconds(opened.time)}, a tap takes ${milliseconds(tapped.time)}`)
    await phone.page.close()
  }
}

async function requests() {
  const phone = await signedInPhone()
  await phone.page.goto('/pages/mine/B')
  await phone.page.waitForTimeout(2 * REST_MS)
  let count = 0
  // Adds true as 1 and false as 0, leaving out assets, bucket and gateway. The listener comes
  // after the first page has settled, so that page's own requests aren't in the count.
  phone.page.on('request', (request) => (count += !/\/(assets|bucket|gateway)\//.test(request.url())))
  for (const path of USUAL) {
    await open(phone, path, '*')
    await phone.page.waitForTimeout(REST_MS)
  }
  print(`Requests of ${USUAL.length} usual pages`, count)
  await phone.page.close()
}

async function keptMemory() {
  const phone = await signedInPhone()
  const { page, devtools } = phone
  await page.goto(SITES)
  await page.waitForTimeout(REST_MS)
  const heap = async () => {
    // Without a collection first, garbage that merely hasn't been cleared yet would look like kept
    // memory.
    await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize
  }
  const visit = async () => {
    await open(phone, SITE_PAGE, 'article')
    await page.waitForTimeout(SLIDE_MS)
    await page.goBack()
    // The next `open` finds its page by counting those in the document, so the old one has to be
    // gone by then.
    await page.locator('[data-page="project-detail"]').waitFor({ state: 'detached' })
  }
  // The first visit loads code and fills caches that stay once and for all. Reading the heap after
  // it leaves only what grows with further visits.
  await visit()
  const before = await heap()
  for (let count = 0; count < VISITS; count++) await visit()
  print(`Memory kept after ${VISITS} pages opened and closed`, kilobytes((await heap()) - before))
  await page.close()
}

async function scrolling() {
  const phone = await signedInPhone()
  const { page, devtools } = phone
  // Set before the page is opened, so that its very first list is already the long one.
  await multiply(phone, '**/projectInfo/page', ({ records }) => records)
  await page.goto(SITES)
  await page.waitForTimeout(2 * REST_MS)
  await slowDown(phone)
  await page.evaluate(() => {
    window.frames_ = []
    const note = (time) => {
      window.frames_.push(time)
      requestAnimationFrame(note)
    }
    requestAnimationFrame(note)
  })
  await devtools.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance: -12_000, speed: 4000 })
  const times = await page.evaluate(() => window.frames_)
  // After the slice, `times[index]` is the frame before `time`. A gap above two frames, 33.3 ms,
  // counts as one drop however long it lasts: frames at 0, 17 and 117 ms give one of two.
  const gaps = times.slice(1).map((time, index) => time - times[index])
  const dropped = gaps.filter((gap) => gap > 2 * FRAME_MS).length
  print(`Frames dropped while ${ROWS} sites are scrolled`, `${dropped} of ${gaps.length}`)
  await page.close()
}

for (const measure of [
  ...[firstVisit, laterVisits, openedSite, blankPictures, longLists],
  ...[requests, keptMemory, scrolling],
]) {
  await measure()
}
await browser.close()
await server.close()
process.exit()
