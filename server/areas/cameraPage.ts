import { readFileSync } from 'node:fs'
import { cameras } from '../data/cameras.ts'
import type { Group } from '../database.ts'
import { Refusal, Service } from '../service.ts'

const FOLDER = new URL('../cameraPage/', import.meta.url)
const FILES: Record<string, string> = {
  'index.html': 'text/html;charset=UTF-8',
  'page.css': 'text/css;charset=UTF-8',
  'page.js': 'text/javascript;charset=UTF-8',
  'view.js': 'text/javascript;charset=UTF-8',
}

/** Stands for the web page that shows the cameras of the sites, with what it asks of its server. */
export function createCameraPage(group: Group) {
  const page = new Service(group)

  page.get('/devices/:id', ({ input, db }) => {
    const camera = cameras(db).find(({ id }) => id === input.id)
    if (!camera) throw new Refusal('摄像头不存在或已解绑')
    return camera
  })

  page.post('/snapshots', async ({ input, db }) => {
    const bytes = Buffer.from(String(input.picture), 'base64')
    const id = db.newId()
    const path = `cameras/snapshots/${id}.jpg`
    db.group.files.set(path, { type: 'image/jpeg', bytes: new Uint8Array(bytes) })
    return { name: `${id}.jpg`, suffix: '.jpg', size: bytes.length, path, ossKey: path, url: path }
  })

  page.app.get('/*', ({ req, body, notFound }) => {
    const name = req.path.split('/').pop() || 'index.html'
    const type = FILES[name]
    return type ? body(readFileSync(new URL(name, FOLDER), 'utf8'), 200, { 'Content-Type': type }) : notFound()
  })
  return page.app
}
