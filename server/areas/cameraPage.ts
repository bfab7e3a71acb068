import { randomUUID } from 'node:crypto'
import { aimOf } from '../data/cameraAims.ts'
import { timeMachine } from '../data/timeMachine.ts'
import type { Database, Group } from '../database.ts'
import { remove } from '../records.ts'
import { Refusal, Service } from '../service.ts'
import { serveWebPage } from '../webPage.ts'
import { cameraOf } from './cameraLive.ts'

/** Stands for the web page that shows the cameras of the sites, with what it asks of its server. */
export function createCameraPage(group: Group) {
  const page = new Service(group)

  /** Links that were passed on: whoever has one sees its camera, and is let in nowhere else. */
  const links = new Map<string, { db: Database; deviceId: string }>()

  page.post<{ deviceId: string }>('/links', ({ input: { deviceId }, db }) => {
    const key = randomUUID()
    links.set(key, { db, deviceId })
    return key
  })

  page.open.get('/devices/:id', ({ input: { id = '' }, db, user, token }) => {
    const link = links.get(token)
    if (!user && link?.deviceId !== id) throw new Refusal('链接已失效，请在应用中重新打开')
    const company = link?.db ?? db
    return { ...cameraOf(company, id), aim: aimOf(company, id) }
  })

  page.post<{ picture: string }>('/snapshots', ({ input, db }) => {
    const bytes = new Uint8Array(Buffer.from(input.picture, 'base64'))
    const id = db.newId()
    const path = `cameras/snapshots/${id}.jpg`
    group.files.set(path, { type: 'image/jpeg', bytes })
    return { name: `${id}.jpg`, suffix: '.jpg', size: bytes.length, path, ossKey: path, url: path }
  })

  page.post<{ id: string }>('/pictures/delete', ({ input, db }) => {
    remove(timeMachine(db), ({ id }) => id === input.id)
  })

  serveWebPage(page.app, new URL('../cameraPage/', import.meta.url))
  return page.app
}
