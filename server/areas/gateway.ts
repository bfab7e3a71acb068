/*
 * Answers for the services that companies have in common: event collecting, mini program codes,
 * short links, signing data and video channels. Events and short links live on the group. A short
 * link is made by storing the full address under a new code, and opening it looks that code up and
 * redirects.
 */
import { html } from 'hono/html'
import { organizations, sealsOf } from '../data/signing.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { answerPage } from '../webPage.ts'
import { createCode } from './miniProgram.ts'

const KEPT_EVENTS = 500
/**
 * Paired by position with the factory names in the video channel answer, so both lists need the
 * same order and length.
 */
const FACTORY_PICTURES = ['cabinets', 'doors', 'flooring', 'tiles', 'bathroom']

/** Services of the group that all companies share. */
export function gatewayArea(gateway: Service) {
  for (const path of ['/collections/anonymous/bi/collector', '/brightleadanalysis/anonymous/log/collector']) {
    gateway.open.post<object>(path, ({ input, db: { group } }) => {
      group.events.push(input)
      // Drops the oldest events: at 503 the first 3 go. Below the limit the count is negative,
      // which splice treats as 0.
      group.events.splice(0, group.events.length - KEPT_EVENTS)
    })
  }

  gateway.open.post('/appcenter/anonymous/wx/ma/qrCode/create', createCode)

  gateway.post<{ fullUrl: string }>('/shorturl/createShortUrl', ({ input: { fullUrl }, db, request }) => {
    // The app takes what this host forwards to for one of the system's own pages, and uploaded ones aren't any.
    const own = new URL('/gateway/', request.url).href
    // canParse comes first because new URL throws on a malformed address. Parsing also resolves
    // parts like "..", so the prefix is compared with the address that would really be opened.
    if (!URL.canParse(fullUrl) || !new URL(fullUrl).href.startsWith(own)) throw new Refusal('不支持该链接')
    const code = db.newId()
    db.group.codes.set(code, fullUrl)
    return { url: new URL(`/gateway/s/${code}`, request.url).href }
  })
  gateway.open.get('/s/:code', ({ input, db }) => {
    const address = db.group.codes.get(input.code!)
    // A code that isn't in the map is refused rather than redirected.
    if (!address) throw new Refusal('链接已失效')
    return Response.redirect(address)
  })

  // Opens the mall's mini program, where there is one.
  gateway.open.get('/mall/', () => answerPage('签署合同', html`<p>请在微信中打开此链接，进入小程序签署合同。</p>`))

  gateway.get('/crmecontract/organize/page', ({ input, db }) => pageOf(organizations(db), input))
  gateway.post<{ psnOrgAuthId: string; pageNo: number; pageSize: number }>(
    '/elecsign/esignPub/psn/org/seal/page',
    ({ input }) => pageOf(sealsOf(input.psnOrgAuthId), input),
  )
  gateway.get('/crmecontract/econtract/open/esign/quota', () => ({ remainingQuantity: 164 }))

  gateway.get('/brightlead/videochannel/all', ({ request }) =>
    ['橱柜工厂', '木门工厂', '地板工厂', '瓷砖工厂', '卫浴工厂'].map((nickname, index) => ({
      refChannelId: `factory-${index + 1}`,
      finderUserName: `factory-${index + 1}`,
      nickname,
      avatarUrl: new URL(`/bucket/VELK/images/materials/${FACTORY_PICTURES[index]}.png`, request.url).href,
    })),
  )
}
