import { aimOf } from '../data/cameraAims.ts'
import { timeMachine } from '../data/timeMachine.ts'
import type { Group } from '../database.ts'
import { remove } from '../records.ts'
import { Service } from '../service.ts'
import { serveWebPage } from '../webPage.ts'
import { cameraOf } from './cameraLive.ts'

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
    remove(timeMachine(db), ({ id }) => id === input.id)
  })

  serveWebPage(page.app, new URL('../cameraPage/', import.meta.url))
  return page.app
}
