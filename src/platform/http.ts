import { openLocalFile } from './files'

export interface HttpRequest {
  url: string
  method?: string
  headers?: Record<string, string>
  /** The query of a GET, the body of every other method. */
  data?: unknown
  timeout?: number
  dataType?: string
  responseType?: 'text' | 'arraybuffer'
  withCredentials?: boolean
}

export interface HttpAnswer {
  statusCode: number
  data: unknown
}

const TIMEOUT = 60_000

function toQuery(data: unknown) {
  const fields = Object.entries((data ?? {}) as Record<string, unknown>).filter(([, value]) => value !== undefined)
  return fields
    .map(([name, value]) => {
      const text = value !== null && typeof value === 'object' ? JSON.stringify(value) : String(value ?? '')
      return `${encodeURIComponent(name)}=${encodeURIComponent(text)}`
    })
    .join('&')
}

function withQuery(url: string, query: string) {
  if (!query) return url
  return `${url}${url.includes('?') ? '&' : '?'}${query}`
}

function parse(text: string, dataType: string) {
  if (dataType !== 'json') return text
  try {
    return JSON.parse(text) as unknown
  } catch {
    return text
  }
}

/** One HTTP exchange. It is rejected only when no answer arrived. */
export async function sendRequest(request: HttpRequest): Promise<HttpAnswer> {
  const { url, data, dataType = 'json', responseType = 'text', timeout = TIMEOUT } = request
  const method = (request.method ?? 'GET').toUpperCase()
  const answer = await fetch(method === 'GET' ? withQuery(url, toQuery(data)) : url, {
    method,
    headers: request.headers,
    body: method === 'GET' ? undefined : typeof data === 'string' ? data : JSON.stringify(data ?? {}),
    credentials: request.withCredentials ? 'include' : 'same-origin',
    signal: AbortSignal.timeout(timeout),
  })
  const body = responseType === 'arraybuffer' ? await answer.arrayBuffer() : parse(await answer.text(), dataType)
  return { statusCode: answer.status, data: body }
}

export interface UploadRequest {
  url: string
  /** The form's fields, sent in this order before the file. */
  fields: Record<string, string>
  file: { path: string; name?: string }
  onProgress?: (percent: number) => void
  timeout?: number
}

/** Sends a local file as the part "file" of a multipart form. */
export async function uploadFile(request: UploadRequest): Promise<HttpAnswer> {
  const form = new FormData()
  for (const [name, value] of Object.entries(request.fields)) form.append(name, value)
  const file = await openLocalFile(request.file.path)
  form.append('file', file, request.file.name ?? file.name)
  return new Promise((resolve, reject) => {
    const exchange = new XMLHttpRequest()
    exchange.open('POST', request.url)
    exchange.timeout = request.timeout ?? 0
    exchange.upload.onprogress = ({ loaded, total }) => request.onProgress?.(Math.round((loaded / total) * 100))
    exchange.onload = () => resolve({ statusCode: exchange.status, data: exchange.responseText })
    exchange.onerror = () => reject(new Error('uploadFile:fail'))
    exchange.ontimeout = () => reject(new Error('uploadFile:fail timeout'))
    exchange.send(form)
  })
}
