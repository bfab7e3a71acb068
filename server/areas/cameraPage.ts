import { readdirSync, readFileSync } from 'node:fs'
import { aimOf } from '../data/cameraAims.ts'
import { timeMachine } from '../data/timeMachine.ts'
import type { Group } from '../database.ts'
import { Service } from '../service.ts'
import { cameraOf } from './cameraLive.ts'

const FOLDER = new URL('../cameraPage/', import.meta.url)
const TYPES: Record<string, string> = { html: 'text/html', css: 'text/css', js: 'text/javascript' }

/** Stands for the web page that shows the cameras of the sites, with what it asks of its server. */
export function createCameraPage(group: Group) {
  const page = new Service(group)

  page.get('/devices/:id', ({ input, db }) => ({ ...cameraOf(db, input.id), aim: aimOf(db, input.id!) }))

  page.post<{ picture: string }>('/snapshots', ({ input, db }) => {
    const bytes = new Uint8Array(Buffer.from(input.picture, 'base64'))
    const id = db.newId()
    const path = `cameras/snapshots/${id}.jpg`
    group.files.set(path, { type: 'image/jpeg', bytes })
    return { name: `${id}.jpg`, suffix: '.jpg', size: bytes.length, path, ossKey: path, url: path }
  })

  page.post<{ id: string }>('/pictures/delete', ({ input, db }) => {
    const pictures = timeMachine(db)
    const place = pictures.findIndex(({ id }) => id === input.id)
    if (place >= 0) pictures.splice(place, 1)
  })

  page.app.get('/*', ({ req, body, notFound }) => {
    const name = req.path.split('/').pop() || 'index.html'
    if (!readdirSync(FOLDER).includes(name)) return notFound()
    const type = `${TYPES[name.split('.').pop()!]};charset=UTF-8`
    return body(readFileSync(new URL(name, FOLDER), 'utf8'), 200, { 'Content-Type': type })
  })
  return page.app
}
