import { shallowReactive } from 'vue'
import { decodeQuery, encodeQuery, type QueryValue } from './query'
import { entryRoute, routeByName, routeByPath, type AppRoute, type RouteName } from './routes'
import { currentSession } from './session'

export type PageParams = Record<string, QueryValue>

/** What the browser keeps with each step of its history. */
interface HistoryStep {
  depth?: number
  /** The session in which the page was opened. */
  session?: number | null
  /** The parameters that the page's address doesn't tell. */
  untold?: string
}

type PageHook = 'show' | 'hide' | 'scroll' | 'reachBottom' | 'backPress'

/** A page that is alive: the top one is shown, the others wait below it with all their state. */
export interface PageEntry {
  readonly id: number
  readonly route: AppRoute
  /** With a leading slash and the query. */
  readonly path: string
  /** What the browser shows of the path, and others may read. */
  readonly address: string
  readonly query: Partial<Record<string, string>>
  readonly openedAt: number
  readonly hooks: Record<PageHook, Set<(payload: never) => unknown>>
  /** How many entries of the browser's history lie below this page. */
  depth: number
  title: string
  /** The page's component has been drawn. */
  drawn: boolean
  visible: boolean
  /** The element in which the page scrolls. */
  scroller: HTMLElement | null
}

/** What the floors above decide about a change of page. */
export interface NavigationGuards {
  /** Names the page to go to instead; it then replaces the whole stack. */
  before: (target: AppRoute) => RouteName | null
  after: (target: AppRoute, previous: AppRoute | undefined) => void
}

export type Motion = 'push' | 'pop' | 'fade' | 'none'

export const navigation = shallowReactive({
  /** Bottom to top. */
  stack: [] as PageEntry[],
  /** Tab pages that were left for another tab stay alive here. */
  restingTabs: [] as PageEntry[],
  motion: 'none' as Motion,
})

/** Two taps on one row open one page. */
const DOUBLE_TAP_MS = 500
/** Where "back" leads when a page was opened from outside and nothing lies below it. */
const HOME: RouteName = 'workbench'

let guards: NavigationGuards = { before: () => null, after: () => {} }
let lastId = 0
let inForeground = true
let running: Promise<unknown> = Promise.resolve()
let historyArrived: (() => void) | null = null

/** Servers refuse much longer ones when the app is loaded anew. */
const LONGEST_QUERY = 4000

const queryOf = (path: string, { untold }: HistoryStep = {}) => untold ?? path.split('?').slice(1).join('?')

export const currentPage = () => navigation.stack.at(-1)

/** Navigation steps run one after the other; each sees the stack that the one before it left. */
function inTurn<T>(step: () => T | Promise<T>): Promise<T> {
  const result = running.then(step)
  running = result.catch(() => {})
  return result
}

export function createEntry(route: AppRoute, query: string, depth: number): PageEntry {
  const page = `/${route.path}`
  const path = page + (query && `?${query}`)
  return shallowReactive<PageEntry>({
    id: ++lastId,
    route,
    path,
    address: route.discreet || query.length > LONGEST_QUERY ? page : path,
    query: decodeQuery(query),
    openedAt: Date.now(),
    hooks: { show: new Set(), hide: new Set(), scroll: new Set(), reachBottom: new Set(), backPress: new Set() },
    depth,
    title: route.title,
    drawn: false,
    visible: false,
    scroller: null,
  })
}

export function runHooks(entry: PageEntry, hook: PageHook, payload?: unknown) {
  return [...entry.hooks[hook]].map((run) => run(payload as never))
}

/** Whether "back" is for something over the page, or the page itself stays. What was opened last is asked first. */
export const holdsBack = ({ hooks }: PageEntry) =>
  [...hooks.backPress].reverse().some((run) => run(undefined as never) === true)

function updateVisibility() {
  const top = currentPage()
  const all = [...navigation.stack, ...navigation.restingTabs]
  const change = (entry: PageEntry, visible: boolean) => {
    if (!entry.drawn || entry.visible === visible) return
    entry.visible = visible
    runHooks(entry, visible ? 'show' : 'hide')
  }
  for (const entry of all) if (entry !== top) change(entry, false)
  if (top) change(top, inForeground)
}

/** Called by the page's frame once the page has been drawn. */
export function pageDrawn(entry: PageEntry, scroller: HTMLElement) {
  entry.scroller = scroller
  entry.drawn = true
  updateVisibility()
}

export function setForeground(foreground: boolean) {
  inForeground = foreground
  updateVisibility()
}

/** A web page in a frame adds steps of its own to the browser's history: only the app's own steps count. */
function traverse(delta: number) {
  const own = window.navigation
  const target = own?.entries()[own.currentEntry!.index + delta]
  if (target) own.traverseTo(target.key)
  else history.go(delta)
}

function goInHistory(delta: number) {
  // Browsers forget the oldest steps of a long way: what lies beyond ends at the oldest that is left.
  const stepsBelow = window.navigation?.currentEntry?.index ?? history.length - 1
  const steps = Math.max(delta, -stepsBelow)
  if (!steps) return Promise.resolve()
  return new Promise<void>((resolve) => {
    historyArrived = resolve
    traverse(steps)
  })
}

const stepHere = () => (history.state ?? {}) as HistoryStep

function writeHistory(entry: PageEntry, how: 'pushState' | 'replaceState') {
  const { depth, path, address } = entry
  const untold = path === address ? undefined : queryOf(path)
  const step: HistoryStep = { depth, session: currentSession(), untold }
  history[how](step, '', address)
}

/** Whether the page was opened in another session: perhaps by somebody else, perhaps for another company's record. */
const isOfOtherSession = ({ session = currentSession() }: HistoryStep) => session !== currentSession()

function settle(stack: PageEntry[], motion: Motion) {
  const previous = currentPage()?.route
  navigation.motion = motion
  navigation.stack = stack
  updateVisibility()
  const top = stack.at(-1)!
  guards.after(top.route, previous)
}

type Step = 'push' | 'replace' | 'replaceAll' | 'tab'

async function open(route: AppRoute, query: string, step: Step) {
  const instead = guards.before(route)
  // Where it leads already, what has been typed there stays.
  if (instead && instead === currentPage()?.route.name) return
  if (instead && instead !== route.name) return replaceEverything(routeByName(instead), '')
  if (step === 'replaceAll') return replaceEverything(route, query)
  if (step === 'tab' || route.tab !== undefined) return openTab(route, query)
  const { stack } = navigation
  const top = currentPage()
  const depth = top?.depth ?? 0
  if (step === 'replace') {
    const entry = createEntry(route, query, depth)
    writeHistory(entry, 'replaceState')
    return settle([...stack.slice(0, -1), entry], 'fade')
  }
  const entry = createEntry(route, query, depth + 1)
  if (top?.path === entry.path && entry.openedAt - top.openedAt < DOUBLE_TAP_MS) return
  writeHistory(entry, 'pushState')
  settle([...stack, entry], route.motion ?? 'push')
}

async function replaceEverything(route: AppRoute, query: string) {
  const entry = createEntry(route, query, 0)
  await goInHistory(-(currentPage()?.depth ?? 0))
  writeHistory(entry, 'replaceState')
  navigation.restingTabs = []
  settle([entry], 'fade')
}

async function openTab(route: AppRoute, query: string) {
  const bottom = navigation.stack[0]
  const tabs = [...navigation.restingTabs, ...(bottom?.route.tab === undefined ? [] : [bottom])]
  const alive = query ? undefined : tabs.find((tab) => tab.route === route)
  const entry = alive ?? createEntry(route, query, 0)
  await goInHistory(-(currentPage()?.depth ?? 0))
  writeHistory(entry, 'replaceState')
  navigation.restingTabs = tabs.filter((tab) => tab.route !== route)
  settle([entry], 'none')
}

/** The browser went to another entry of its history: by its own buttons, a gesture or `back`. */
async function followHistory(step: HistoryStep, path: string) {
  const { depth = 0 } = step
  const top = currentPage()
  if (!top || depth === top.depth) return
  const kept = navigation.stack.filter((entry) => entry.depth <= depth)
  // What is open needs no session of its own, or has been closed with it.
  const isOpen = kept.at(-1)?.depth === depth
  const leadsNowhere = (!isOpen && isOfOtherSession(step)) || (depth < top.depth && holdsBack(top))
  if (leadsNowhere) return goInHistory(top.depth - depth)
  if (isOpen) return settle(kept, 'pop')
  // The page was alive before the app was loaded anew, or it is entered again by "forward".
  const route = routeByPath(path) ?? entryRoute
  const instead = guards.before(route)
  if (instead && instead !== route.name) return replaceEverything(routeByName(instead), '')
  settle([...kept, createEntry(route, queryOf(path, step), depth)], depth < top.depth ? 'pop' : 'push')
}

const byName =
  (step: Step) =>
  (name: RouteName, params: PageParams = {}) =>
    inTurn(() => open(routeByName(name), encodeQuery(params), step))

/** Opens a page on top of the current one. A tab page is switched to. */
export const push = byName('push')
/** Puts a page in place of the current one. */
export const replace = byName('replace')
/** Closes every page and starts again with this one. */
export const replaceAll = byName('replaceAll')
/** Switches to a tab page, which is kept alive while others are shown. */
export const pushTab = byName('tab')

/** Opens a page by its path and query as text; false when no page has that path. */
export async function openPath(path: string, step: Step = 'push') {
  const route = routeByPath(path)
  if (!route) return false
  await inTurn(() => open(route, queryOf(path), step))
  return true
}

/** Goes back by a number of pages, at most to the first one. */
export function back(pages = 1) {
  return inTurn(async () => {
    const top = currentPage()
    if (!top || holdsBack(top)) return
    if (top.depth === 0) {
      // Whoever frames the app has opened this page, and no other.
      const isFramed = window.top !== window
      if (top.route.tab === undefined && !isFramed) await open(routeByName(HOME), '', 'replaceAll')
      return
    }
    // Those that a reload has closed count too.
    const depth = Math.max(0, top.depth - pages)
    await goInHistory(depth - top.depth)
    const kept = navigation.stack.filter((entry) => entry.depth <= depth)
    const target = kept.at(-1)
    if (target?.depth === depth) {
      writeHistory(target, 'replaceState')
      return settle(kept, 'pop')
    }
    const path = location.pathname + location.search
    const query = queryOf(path, stepHere())
    settle([...kept, createEntry(routeByPath(path) ?? entryRoute, query, depth)], 'pop')
  })
}

/** Goes back to the page of that name, as it was left; opens one when there is none below. */
export function returnTo(name: RouteName, params: PageParams = {}) {
  const { stack } = navigation
  const at = stack.findLastIndex(({ route }) => route.name === name)
  return at < 0 ? push(name, params) : back(stack.length - 1 - at)
}

/** Shows the page that the browser's address names, or the entry page. */
export function startNavigation(host: NavigationGuards) {
  guards = host
  addEventListener('popstate', (event: PopStateEvent) => {
    const arrived = historyArrived
    historyArrived = null
    if (arrived) return arrived()
    const step = (event.state ?? {}) as HistoryStep
    void inTurn(() => followHistory(step, location.pathname + location.search))
  })
  return inTurn(() => {
    const step = stepHere()
    const named = routeByPath(location.pathname) ?? entryRoute
    const instead = guards.before(named)
    // The start learns who the user is now, and opens a page that is theirs.
    const route = isOfOtherSession(step) && !named.noLogin ? entryRoute : named
    const shown = instead ? routeByName(instead) : route
    const query = shown === named ? queryOf(location.search, step) : ''
    const { depth = 0 } = step
    const entry = createEntry(shown, query, depth)
    writeHistory(entry, 'replaceState')
    settle([entry], 'none')
  })
}
