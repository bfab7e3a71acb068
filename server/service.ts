import { Hono, type HonoRequest } from 'hono'
import type { Staff } from './data/staff.ts'
import { staff } from './data/staff.ts'
import type { Database, Group } from './database.ts'

/** A refusal: the reply's envelope carries the message and `status` false. */
export class Refusal extends Error {
  readonly code: string | number
  readonly data: unknown
  constructor(message: string, code: string | number = 500, data: unknown = null) {
    super(message)
    this.code = code
    this.data = data
  }
}

interface OpenCall<Input> {
  /** The query of a GET, the body of every other method, and the parameters of the path. */
  input: Input
  token: string
  /** The records of the company that the session is in; without a session, of the first. */
  db: Database
  /** Who calls, when somebody is signed in. */
  user?: Staff
  request: Request
}

export interface Call<Input = Record<string, string | undefined>> extends OpenCall<Input> {
  user: Staff
}

/** The server's adapter puts a class of its own in place of `Response`; `Response.json` still answers the first one. */
const isResponse = (data: unknown): data is Response => Object.prototype.toString.call(data) === '[object Response]'

type Query = Record<string, string | undefined>
type Body = Record<string, unknown>
type Handler<C> = (call: C) => unknown

/** What browsers and users send again comes soon. */
const KEPT_ANSWERS = 1000

/**
 * The operations of one base address. A handler answers the `data` of the reply's envelope
 * or throws a `Refusal`; a handler that answers a `Response` speaks for itself.
 */
export class Service {
  readonly app = new Hono()
  private readonly group: Group
  private readonly tokenHeader: string
  private readonly answers = new Map<string, Promise<Response>>()

  constructor(group: Group, tokenHeader = 'Authorization') {
    this.group = group
    this.tokenHeader = tokenHeader
  }

  get<Input = Query>(path: string, handler: Handler<Call<Input>>) {
    this.on('GET', path, handler, true)
  }

  post<Input = Body>(path: string, handler: Handler<Call<Input>>) {
    this.on('POST', path, handler, true)
  }

  put<Input = Body>(path: string, handler: Handler<Call<Input>>) {
    this.on('PUT', path, handler, true)
  }

  /** The same for operations that need no session. */
  readonly open = {
    get: <Input = Query>(path: string, handler: Handler<OpenCall<Input>>) => this.on('GET', path, handler, false),
    post: <Input = Body>(path: string, handler: Handler<OpenCall<Input>>) => this.on('POST', path, handler, false),
  }

  private on<Input>(method: string, path: string, handler: Handler<Call<Input>>, needsSession: boolean) {
    this.app.on(method, path, async (context) => {
      const { req } = context
      const token = req.header(this.tokenHeader) ?? ''
      const act = async () => {
        const caller = this.caller(token, needsSession)
        const sent = method === 'GET' ? req.query() : await readBody(req)
        const input = (Array.isArray(sent) ? sent : { ...sent, ...req.param() }) as Input
        const data = await handler({ input, token, request: req.raw, ...caller })
        if (isResponse(data)) return data
        return context.json({ status: true, code: 200, message: '', data: data ?? null })
      }
      const key = req.header('Idempotency-Key')
      try {
        return await (key ? this.once(`${token} ${key}`, act) : act())
      } catch (error) {
        if (!(error instanceof Refusal)) throw error
        return context.json({ status: false, code: error.code, message: error.message, data: error.data })
      }
    })
  }

  /**
   * A request whose answer got lost arrives again, from the browser itself or with the next tap: what it asked for has
   * happened, and it gets the answer that it missed. A refusal changed nothing, so that one is asked for anew.
   */
  private async once(key: string, act: () => Promise<Response>) {
    const answer = this.answers.get(key) ?? act()
    this.answers.set(key, answer)
    if (this.answers.size > KEPT_ANSWERS) this.answers.delete(this.answers.keys().next().value!)
    try {
      return (await answer).clone()
    } catch (error) {
      this.answers.delete(key)
      throw error
    }
  }

  private caller(token: string, needsSession: boolean) {
    const session = this.group.sessions.get(token)
    const user = session && staff(session.db).find(({ id }) => id === session.userId)
    if (needsSession && !token) throw new Refusal('未经过身份认证', 110001)
    if (needsSession && !user) throw new Refusal('登录已过期，请重新登录', 110005)
    return { db: session?.db ?? this.group.databases[0]!, user: user! }
  }
}

/** An accepted call whose message is shown to the user. */
export const accepted = (message: string, data: unknown = null) =>
  Response.json({ status: true, code: 200, message, data })

/** Bodies are JSON, a few are forms, of which some bring a file. */
async function readBody(request: HonoRequest): Promise<object> {
  if (request.header('Content-Type')?.startsWith('multipart/')) return request.parseBody()
  const text = await request.text()
  return /^[[{]/.test(text) ? JSON.parse(text) : Object.fromEntries(new URLSearchParams(text))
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
