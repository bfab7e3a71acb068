import { vi } from 'vitest'

export interface SentRequest {
  method: string
  path: string
  /** The query of a GET, the body of every other method. */
  data: Record<string, unknown>
  headers: Headers
}

/** The body of an answer, a whole `Response`, or an `Error` for a network that is down. */
type Answer = unknown

/** Stands in for the network: answers by path, whatever the host, and keeps what was sent. */
export function fakeServer(answer: (request: SentRequest) => Answer) {
  const sent: SentRequest[] = []
  vi.stubGlobal('fetch', async (address: string, { method = 'GET', headers, body }: RequestInit) => {
    const { pathname, searchParams } = new URL(address)
    const data = method === 'GET' ? Object.fromEntries(searchParams) : JSON.parse(String(body))
    const request = { method, path: pathname, data, headers: new Headers(headers) }
    sent.push(request)
    const reply = await answer(request)
    if (reply instanceof Error) throw reply
    return reply instanceof Response ? reply : Response.json(reply)
  })
  return sent
}

export const ok = (data: unknown = null) => ({ status: true, code: '200', message: '', data })
export const refused = (message = '', code = '500') => ({ status: false, code, message, data: null })
