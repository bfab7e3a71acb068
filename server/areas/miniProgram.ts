import { drawCode } from '../qrCode.ts'
import type { Service } from '../service.ts'

interface CodeRequest {
  page: string
  /** The page's parameters as JSON text: too long for a code, which carries their scene instead. */
  originalScene: string
}

/** Ways into the customers' mini program; its pages are those of the app's web build here. */
export function miniProgramArea(rest: Service) {
  rest.post<CodeRequest>('/ma/qrCode/create', ({ input, db, request }) => {
    const scene = db.newId()
    const qrcodeUrl = `VELK/qrcode/${scene}.svg`
    const page = new URL(`/${input.page.replace(/^\//, '')}?scene=${scene}`, request.url)
    db.group.codes.set(scene, input.originalScene)
    db.group.files.set(qrcodeUrl, drawCode(page.href))
    return { scene, qrcodeUrl }
  })
  rest.open.get('/ma/qrCode/content', ({ input, db }) => ({ originalScene: db.group.codes.get(input.scene ?? '') }))
  rest.open.post<{ path: string; query: string }>(
    '/ma/generateLink',
    ({ input, request }) => new URL(`${input.path}?${input.query}`, request.url).href,
  )
}
