/*
 * Answers service requests within Vite and passes all others on. The service is loaded at the
 * first request and kept as a promise, so that requests arriving together share one start. A
 * changed file in the server folder drops the promise, and the next request loads the code anew.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Plugin } from 'vite'
import type { Group } from './database.ts'
import { isServicePath } from './paths.ts'

type Listener = ReturnType<typeof getRequestListener>

/** Mounts the local tenant service into Vite's development and preview servers. */
export function localService(): Plugin {
  let folder = ''
  let messageKey = ''
  let group: Group | undefined
  let listener: Promise<Listener> | undefined

  /** Runs the service as its files are now, on what it has remembered so far. */
  async function start(): Promise<Listener> {
    const { module } = await runnerImport<typeof import('./index.ts')>(`${folder}/index.ts`)
    // Made once and handed to each later service, so the data outlives a reload of the code.
    group ??= new module.Group(messageKey)
    return getRequestListener(module.createService({ log: console.warn, group }).fetch)
  }

  async function answer(request: IncomingMessage, response: ServerResponse, next: (error?: unknown) => void) {
    if (!isServicePath(request.url)) return next()
    try {
      listener ??= start()
      await (
        await listener
      )(request, response)
    } catch (error) {
      // A rejected promise would otherwise be kept and fail every later request.
      listener = undefined
      next(error)
    }
  }

  return {
    name: 'local-service',
    configResolved({ root, env }) {
      folder = `${root}/server`
      messageKey = env.VITE_MESSAGE_SECRET_KEY ?? ''
    },
    configureServer({ middlewares, watcher }) {
      middlewares.use(answer)
      watcher.on('change', (file) => {
        if (file.startsWith(`${folder}/`)) listener = undefined
      })
    },
    configurePreviewServer: ({ middlewares }) => void middlewares.use(answer),
  }
}
