import { Hono } from 'hono'
import { companyArea } from './areas/company.ts'
import { dictionaryArea } from './areas/dictionary.ts'
import { releaseArea } from './areas/release.ts'
import { sessionArea } from './areas/session.ts'
import { smsCodeArea } from './areas/smsCodes.ts'
import { wechatArea } from './areas/wechat.ts'
import { Group } from './database.ts'
import { Service } from './service.ts'

/** Operations of the companies' own service and of the group's gateway, an area each. */
const REST_AREAS = [sessionArea, smsCodeArea, companyArea, dictionaryArea, wechatArea]
const GATEWAY_AREAS = [releaseArea]

interface Settings {
  /** Told once about every operation that is asked for and missing. */
  log: (text: string) => void
  messageKey?: string
}

/** The companies' service, the gateway, the file store and the maps, all on this machine and in memory. */
export function createService({ log, messageKey = process.env.VITE_MESSAGE_SECRET_KEY ?? '' }: Settings) {
  const group = new Group(messageKey)
  const rest = new Service(group)
  const gateway = new Service(group, 'oauth2-accesstoken')
  REST_AREAS.forEach((area) => area(rest))
  GATEWAY_AREAS.forEach((area) => area(gateway))

  const app = new Hono()
  app.route('/service', rest.app)
  app.route('/gateway', gateway.app)

  const missing = new Set<string>()
  app.notFound(({ req, text }) => {
    const operation = `${req.method} ${req.path}`
    if (!missing.has(operation)) log(`The local service has no ${operation}`)
    missing.add(operation)
    return text('', 404)
  })
  return app
}
