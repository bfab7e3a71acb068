/**
 * Frames one page of the app and logs the messages it posts back. The script fetches the sites,
 * signing in first if that request fails, fills both selects, and gives the frame a new address
 * whenever either choice changes. The session lies in localStorage, where signIn writes it and ask
 * reads it for its header. The options carry array indexes as values, so VIEWS and the sites must
 * keep their order once the selects are filled.
 */
const ACCOUNT = { userType: 'BUSINESS', authType: 'PhonePassword', phone: '13800000002', password: 'Home2027' }
const SCREEN = { pageType: 'constructionDataScreen' }

/** What the console frames: the page, and what its address says about a site. */
const VIEWS = [
  { title: '工地详情', page: 'project-detail', query: ({ id }) => ({ id }) },
  { title: '工地详情（数据大屏）', page: 'project-detail', query: ({ id }) => ({ id, ...SCREEN }) },
  { title: '施工计划', page: 'project-plan', query: ({ id }) => ({ id }) },
  { title: '客户详情', page: 'customer-info', query: ({ customerId }) => ({ id: customerId }) },
  { title: '楼盘工地', page: 'customer-list', query: (site) => ({ projectName: site.houseProjectName }) },
  {
    title: '楼盘工地（数据大屏）',
    page: 'customer-list',
    query: (site) => ({ projectName: site.houseProjectName, ...SCREEN }),
  },
]

const find = (selector) => document.querySelector(selector)
const [view, site] = [find('[name=view]'), find('[name=site]')]

/**
 * Posts when there is a body and gets otherwise. A falsy status in the reply becomes an exception,
 * so callers receive the bare data.
 */
async function ask(path, body) {
  const reply = await fetch(path, {
    method: body ? 'POST' : 'GET',
    headers: { Authorization: localStorage.Authorization ?? '', 'Content-Type': 'application/json' },
    body: body && JSON.stringify(body),
  })
  const { status, message, data } = await reply.json()
  if (!status) throw new Error(message)
  return data
}

/** The framed pages share the session of this page. */
async function signIn() {
  // Stored before the next request, because ask reads the header from localStorage.
  localStorage.Authorization = await ask('/service/auth/login', ACCOUNT)
  const userInfo = await ask('/service/user/getCurrentUser')
  const { Authorization } = localStorage
  localStorage.userState = JSON.stringify({ Authorization, userInfo, userType: userInfo.userType })
}

function show(sites) {
  const { page, query } = VIEWS[view.value]
  const address = `/pages-project-pc/${page}/index?${new URLSearchParams(query(sites[site.value]))}`
  find('output').textContent = address
  find('iframe').src = address
}

/** Whatever is shown on the page has come from outside: as text only. */
function list({ type, data }) {
  const entry = document.createElement('li')
  const content = document.createElement('pre')
  content.textContent = JSON.stringify(data, null, 2)
  entry.append(`${new Date().toLocaleTimeString()} ${type}`, content)
  find('ol').prepend(entry)
}

addEventListener('message', ({ source, data }) => source === find('iframe').contentWindow && list(data))

/**
 * Any failure leads to one sign-in and one more try; a second failure stops the script.
 */
const sites = await ask('sites').catch(async () => {
  await signIn()
  return ask('sites')
})
view.append(...VIEWS.map(({ title }, index) => new Option(title, index)))
site.append(...sites.map(({ name }, index) => new Option(name, index)))
// An absent or unknown site gives -1, which becomes 0, the first site.
site.value = Math.max(
  sites.findIndex(({ id }) => id === new URLSearchParams(location.search).get('site')),
  0,
)
view.onchange = site.onchange = () => show(sites)
show(sites)
