import { Hono } from 'hono'
import type { Database } from './database.ts'

/** A refusal: the reply's envelope carries the message and `status` false. */
export class Refusal extends Error {
  readonly code: string
  readonly data: unknown
  constructor(message: string, code = '500', data: unknown = null) {
    super(message)
    this.code = code
    this.data = data
  }
}

export interface Call<Input> {
  /** The query of a GET, the body of every other method. */
  input: Input
  /** The session token, when the call carries one. */
  token: string
  db: Database
}

type Handler<Input> = (call: Call<Input>) => unknown

/**
 * The routes of one base address. A handler answers the `data` of the reply's envelope
 * or throws a `Refusal`; a handler that answers a `Response` speaks for itself.
 */
export class Service {
  readonly app = new Hono()
  private readonly db: Database

  constructor(db: Database) {
    this.db = db
  }

  get<Input = Record<string, string | undefined>>(path: string, handler: Handler<Input>) {
    this.on('GET', path, handler)
  }

  post<Input = Record<string, unknown>>(path: string, handler: Handler<Input>) {
    this.on('POST', path, handler)
  }

  put<Input = Record<string, unknown>>(path: string, handler: Handler<Input>) {
    this.on('PUT', path, handler)
  }

  private on<Input>(method: string, path: string, handler: Handler<Input>) {
    this.app.on(method, path, async (context) => {
      const { req } = context
      const sent = method === 'GET' ? req.query() : await req.json().catch(() => ({}))
      const input = Array.isArray(sent) ? sent : { ...sent, ...req.param() }
      try {
        const data = await handler({ input, token: req.header('Authorization') ?? '', db: this.db })
        if (data instanceof Response) return data
        return context.json({ status: true, code: '200', message: '', data: data ?? null })
      } catch (error) {
        if (!(error instanceof Refusal)) throw error
        return context.json({ status: false, code: error.code, message: error.message, data: error.data })
      }
    })
  }
}

interface PageQuery {
  pageNo?: number | string
  pageSize?: number | string
}

/** One page of the rows, as every list operation answers it. */
export function pageOf<T>(rows: T[], { pageNo = 1, pageSize = 10 }: PageQuery) {
  const start = (Number(pageNo) - 1) * Number(pageSize)
  return { records: rows.slice(start, start + Number(pageSize)), total: rows.length }
}
