import { sendRequest, type HttpRequest } from '@/platform/http'
import { attempts } from './attempts'
import { envConfig } from './config'
import { hideLoading, showLoading, showToast } from './feedback'
import { isOwnAddress, isWebAddress } from './hosts'
import { withoutNulls } from './reply'
import { currentSession } from './session'

export interface RequestOptions {
  url: string
  data?: unknown
  method?: string
  /** Whether failures are toasted; they are unless this is false. */
  toast?: boolean
  loading?: boolean
  baseURL?: string
  header?: Record<string, string>
  headers?: Record<string, string>
  timeout?: number
  dataType?: string
  responseType?: HttpRequest['responseType']
  withCredentials?: boolean
  /** Changes something: the server acts once, also when the same request arrives again. */
  once?: boolean
}

interface ReplyFrame {
  code?: string | number
  message?: string
}

/** The envelope of every reply: callers act only when `status` is true. */
export type ApiResponse<T = unknown> =
  (ReplyFrame & { status: true; data?: T }) | (ReplyFrame & { status: false; data?: unknown })

export interface PageResult<T> {
  records?: T[]
  total?: number
}

/** What a call is rejected with when no answer with HTTP status 200 arrived. */
export interface RequestError {
  url: string
  data: unknown
  code: string
  status: false
  message: string
}

export const HTTP_ERROR_MESSAGES: Record<number, string> = {
  400: '请求错误',
  401: '未授权，请登录',
  403: '服务器拒绝访问',
  404: '地址不存在',
  408: '请求超时',
  500: '服务器内部错误',
  501: '服务器未实现',
  502: '网关错误',
  503: '服务不可用',
  504: '网关超时',
  505: 'HTTP版本不受支持',
}
const NO_ANSWER_MESSAGE = '请检查网络配置'

export const AUTH_ERROR_CODES: Record<string, string> = {
  110001: '未经过身份认证',
  110002: '非法凭证',
  110004: '非法令牌',
  110005: '令牌过期',
  110011: '用户离职',
  110012: '该账号被禁用',
  110013: '该账号被踢出',
  110028: '系统升级中',
  110034: '未激活 未启用',
  500001: '未登录',
}

/** The event collectors: their own failures are never logged, so they cannot feed themselves. */
export const NO_LOG_URLS = ['/collections/anonymous/bi/collector', '/brightleadanalysis/anonymous/log/collector']

const REQUEST_ERROR_EVENT = 'Request:error__tessera-interior-frontend'

/** What the client needs of the floors above it; the start of the app hands it in. */
export interface RestClientHost {
  sessionToken: () => string | null
  /** Called when the server no longer accepts the session that is current. */
  endSession: () => void
  logError: (collectId: string, information: unknown) => void
}

/** Puts fields into the address in place of "{name}" and gives the address with the fields that are left. */
function fillPath(address: string, data: unknown) {
  if (!address.includes('{') || !address.includes('}') || !data || typeof data !== 'object') return { address, data }
  const rest: Record<string, unknown> = { ...data }
  for (const [name, value] of Object.entries(data)) {
    const placeholder = `{${name}}`
    if (!address.includes(placeholder)) continue
    // Dots alone would climb up the path, and no encoding keeps them from it.
    if (value === undefined || value === null || /^\.{1,2}$/.test(String(value))) throw new Error('参数替换错误')
    // A function, because "$" in a plain replacement text has a meaning of its own.
    address = address.replace(placeholder, () => encodeURIComponent(String(value)))
    delete rest[name]
  }
  return { address, data: rest }
}

export class RestClient {
  private host: RestClientHost = { sessionToken: () => null, endSession: () => {}, logError: () => {} }

  connect(host: RestClientHost) {
    this.host = host
  }

  get sessionToken() {
    return this.host.sessionToken()
  }

  get<T>(url: string, data: unknown = {}, options: Partial<RequestOptions> = {}) {
    return this.request<ApiResponse<T>>({ ...options, url, data, method: 'GET' })
  }

  post<T>(url: string, data: unknown = {}, options: Partial<RequestOptions> = {}) {
    return this.request<ApiResponse<T>>({ ...options, url, data, method: 'POST' })
  }

  put<T>(url: string, data: unknown = {}, options: Partial<RequestOptions> = {}) {
    return this.request<ApiResponse<T>>({ ...options, url, data, method: 'PUT' })
  }

  delete<T>(url: string, data: unknown = {}, options: Partial<RequestOptions> = {}) {
    return this.request<ApiResponse<T>>({ ...options, url, data, method: 'DELETE' })
  }

  /** Resolves with the reply's body, or rejects with a `RequestError`. */
  async request<T>(options: RequestOptions): Promise<T> {
    const { url, toast = true, loading = false } = options
    const { address, data } = fillPath(
      isWebAddress(url) ? url : (options.baseURL ?? envConfig.baseUrl) + url,
      options.data ?? {},
    )
    const method = (options.method ?? 'GET').toUpperCase()
    const isKnownByKey = options.once && !!envConfig.onceHeader && isOwnAddress(address)
    const key = isKnownByKey ? attempts().keyOf(JSON.stringify([method, address, data])) : ''
    const request: HttpRequest = {
      url: address,
      method,
      data,
      headers: { ...this.headers(address, method, options), ...(key && { [envConfig.onceHeader]: key }) },
      timeout: options.timeout,
      dataType: options.dataType,
      responseType: options.responseType,
      withCredentials: options.withCredentials,
    }
    const session = currentSession()
    const overlay = loading ? showLoading() : undefined
    const answer = await sendRequest(request)
      .catch(() => null)
      .finally(() => overlay && hideLoading(overlay))
    // Whoever asked has gone with the session, and the answer may even be about another company.
    if (session !== currentSession())
      throw { url, data, code: 'LEFT', status: false, message: '' } satisfies RequestError
    if (answer?.statusCode !== 200) {
      attempts().missAnswer(key)
      throw this.refuse(url, data, answer?.statusCode, toast)
    }
    const reply = withoutNulls(answer.data)
    // Something on the way has answered in the server's place.
    if (typeof (reply as ApiResponse | null)?.status !== 'boolean') attempts().missAnswer(key)
    this.examine(url, reply as ApiResponse | null, toast, new Headers(request.headers).get('Authorization'))
    return reply as T
  }

  private headers(address: string, method: string, options: RequestOptions) {
    const token = isOwnAddress(address) && this.sessionToken
    const headers = new Map<string, [name: string, value: string]>()
    const set = (fields: Record<string, string>) => {
      for (const [name, value] of Object.entries(fields)) headers.set(name.toLowerCase(), [name, value])
    }
    const type = method === 'GET' ? 'application/x-www-form-urlencoded' : 'application/json'
    set({ 'Content-Type': `${type};charset=UTF-8`, AppCode: envConfig.appCode, SubAppCode: envConfig.subAppCode })
    if (token) set({ Authorization: token })
    set(options.header ?? options.headers ?? {})
    return Object.fromEntries(headers.values())
  }

  private refuse(url: string, data: unknown, statusCode: number | undefined, toast: boolean): RequestError {
    const error: RequestError = {
      url,
      data,
      code: statusCode ? String(statusCode) : 'ERROR',
      status: false,
      message: HTTP_ERROR_MESSAGES[statusCode ?? 0] ?? NO_ANSWER_MESSAGE,
    }
    if (toast) showToast(`${error.code}：${error.message}`)
    if (!NO_LOG_URLS.includes(url)) this.host.logError(REQUEST_ERROR_EVENT, error)
    return error
  }

  private examine(url: string, body: ApiResponse | null, toast: boolean, token: string | null) {
    if (body && String(body.code) in AUTH_ERROR_CODES) {
      // The content service has sessions of its own.
      if (url.includes('/mcs/')) return
      if (!NO_LOG_URLS.includes(url)) this.host.logError(REQUEST_ERROR_EVENT, body)
      // What was asked for with an older token says nothing about who is signed in now.
      if (token === this.sessionToken) this.host.endSession()
    } else if (toast && body?.status === false) {
      showToast(body.message || '失败')
    }
  }
}

export const restClient = new RestClient()
