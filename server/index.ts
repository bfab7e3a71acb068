import { Hono } from 'hono'
import { createDatabase } from './database.ts'
import { Service } from './service.ts'

/** The tenant's service, the gateway, the file store and the maps, all on this machine and in memory. */
export function createService({ log }: { log: (text: string) => void }) {
  const db = createDatabase()
  const rest = new Service(db)
  const gateway = new Service(db)

  const app = new Hono()
  app.route('/service', rest.app)
  app.route('/gateway', gateway.app)
  app.notFound((context) => {
    log(`The local service has no ${context.req.method} ${context.req.path}`)
    return context.text('', 404)
  })
  return app
}
