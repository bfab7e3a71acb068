import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import type { Plugin } from 'vite'
import { createService } from './index.ts'
import { isServicePath } from './paths.ts'

/** Mounts the local tenant service into Vite's development and preview servers. */
export function localService(): Plugin {
  let listener: ReturnType<typeof getRequestListener>
  const middleware = (request: IncomingMessage, response: ServerResponse, next: () => void) =>
    isServicePath(request.url) ? void listener(request, response) : next()
  return {
    name: 'local-service',
    configResolved({ env }) {
      listener = getRequestListener(createService({ log: console.warn, messageKey: env.VITE_MESSAGE_SECRET_KEY }).fetch)
    },
    configureServer: (server) => void server.middlewares.use(middleware),
    configurePreviewServer: (server) => void server.middlewares.use(middleware),
  }
}
