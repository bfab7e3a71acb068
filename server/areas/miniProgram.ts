import { html } from 'hono/html'
import { routeByName, routeByPath } from '../../src/core/routes.ts'
import { drawCode } from '../qrCode.ts'
import type { Call, Service } from '../service.ts'
import { answerPage } from '../webPage.ts'

interface CodeRequest {
  page: string
  /** The page's parameters as JSON text: too long for a code, which carries their scene instead. */
  originalScene: string
}

const linkTo = (page: string, query: string, { url }: Request) =>
  new URL(`/gateway/program/${page.replace(/^\//, '')}${page.includes('?') ? '&' : '?'}${query}`, url).href

/** Draws a code for a page of a mini program, and remembers what its scene stands for. */
export function createCode({ input, db, request }: Pick<Call<CodeRequest>, 'input' | 'db' | 'request'>) {
  const scene = db.newId()
  const qrcodeUrl = `VELK/qrcode/${scene}.svg`
  db.group.codes.set(scene, input.originalScene)
  db.group.files.set(qrcodeUrl, drawCode(linkTo(input.page, `scene=${scene}`, request)))
  return { scene, qrcodeUrl }
}

/** Ways into the customers' mini program. */
export function miniProgramArea(rest: Service) {
  rest.post('/ma/qrCode/create', createCode)
  rest.open.get('/ma/qrCode/content', ({ input, db }) => ({ originalScene: db.group.codes.get(input.scene ?? '') }))
  rest.open.post<{ path: string; query: string }>('/ma/generateLink', ({ input, request }) =>
    linkTo(input.path, input.query, request),
  )
}

/** The parameters that a code stands for; a link may name any. */
function parametersOf(scene = '{}'): object {
  try {
    return JSON.parse(scene)
  } catch {
    return {}
  }
}

/** Stands for the mini program, whose pages are called like the app's: says which of them opens, and with what. */
export function programPageArea(gateway: Service) {
  gateway.open.get('/program/:page{.+}', ({ input, db }) => {
    const { page = '', scene = '', ...query } = input
    const parameters = { ...query, ...parametersOf(db.group.codes.get(scene)) }
    const title = page === routeByName('home').path ? '首页' : routeByPath(page)?.title
    const rows = Object.entries(parameters).map(([name, value]) => html`${name}：${value}<br />`)
    return answerPage(
      '客户小程序',
      html`<p>在微信中，这里会打开客户小程序的${title ? `“${title}”` : '一个页面'}。</p>
        <p>${rows}</p>`,
    )
  })
}
