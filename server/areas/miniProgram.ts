import { drawCode } from '../qrCode.ts'
import type { Call, Service } from '../service.ts'

interface CodeRequest {
  page: string
  /** The page's parameters as JSON text: too long for a code, which carries their scene instead. */
  originalScene: string
}

/** Draws a code for a page of a mini program, and remembers what its scene stands for. */
export function createCode({ input, db, request }: Pick<Call<CodeRequest>, 'input' | 'db' | 'request'>) {
  const scene = db.newId()
  const qrcodeUrl = `VELK/qrcode/${scene}.svg`
  const page = new URL(`/${input.page.replace(/^\//, '')}?scene=${scene}`, request.url)
  db.group.codes.set(scene, input.originalScene)
  db.group.files.set(qrcodeUrl, drawCode(page.href))
  return { scene, qrcodeUrl }
}

/** Ways into the customers' mini program; its pages are those of the app's web build here. */
export function miniProgramArea(rest: Service) {
  rest.post('/ma/qrCode/create', createCode)
  rest.open.get('/ma/qrCode/content', ({ input, db }) => ({ originalScene: db.group.codes.get(input.scene ?? '') }))
  rest.open.post<{ path: string; query: string }>(
    '/ma/generateLink',
    ({ input, request }) => new URL(`${input.path}?${input.query}`, request.url).href,
  )
}
