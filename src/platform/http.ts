import { keepLocalFile, openLocalFile } from './files'
import { withoutPosition } from './photoPosition'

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

const isRecord = (value: unknown) => value !== null && typeof value === 'object' && !Array.isArray(value)

/** Lists of plain values are joined by commas, as servers read them; records travel as JSON. */
function queryText(value: unknown) {
  const holdsRecords = [value].flat().some(isRecord)
  return holdsRecords ? JSON.stringify(value) : String(value ?? '')
}

function toQuery(data: unknown) {
  const fields = Object.entries((data ?? {}) as Record<string, unknown>).filter(([, value]) => value !== undefined)
  return fields.map((field) => field.map(queryText).map(encodeURIComponent).join('=')).join('&')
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

/** A lost connection tells nobody: a transfer that makes no progress for so long counts as broken off. */
const LONGEST_SILENCE = 120_000

/** An exchange that tells how far it has come, which `fetch` does not. */
function transfer(name: string, request: XMLHttpRequest, body?: FormData) {
  let silence: ReturnType<typeof setTimeout>
  const listen = () => {
    clearTimeout(silence)
    silence = setTimeout(() => request.abort(), LONGEST_SILENCE)
  }
  return new Promise<void>((resolve, reject) => {
    for (const side of [request, request.upload]) side.addEventListener('progress', listen)
    request.onload = () => resolve()
    request.onerror = () => reject(new Error(`${name}:fail`))
    request.ontimeout = request.onabort = () => reject(new Error(`${name}:fail timeout`))
    listen()
    request.send(body)
  }).finally(() => clearTimeout(silence))
}

const reportTo =
  (onProgress?: (percent: number) => void) =>
  ({ lengthComputable, loaded, total }: ProgressEvent) => {
    if (lengthComputable) onProgress?.(Math.round((loaded / total) * 100))
  }

export interface UploadRequest {
  url: string
  headers?: Record<string, string>
  /** The form's fields, sent in this order before the file. */
  fields: Record<string, string>
  file: { path: string; name?: string }
  onProgress?: (percent: number) => void
  timeout?: number
}

/** Sends a local file as the part "file" of a multipart form; nobody learns from it where a photo was taken. */
export async function uploadFile({
  url,
  headers = {},
  fields,
  file,
  onProgress,
  timeout = 0,
}: UploadRequest): Promise<HttpAnswer> {
  const form = new FormData()
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  const content = await withoutPosition(await openLocalFile(file.path))
  form.append('file', content, file.name ?? content.name)
  const request = new XMLHttpRequest()
  request.open('POST', url)
  for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
  request.timeout = timeout
  request.upload.onprogress = reportTo(onProgress)
  await transfer('uploadFile', request, form)
  return { statusCode: request.status, data: request.responseText }
}

export interface DownloadRequest {
  url: string
  /** Of the local file; by default the one in the address. */
  name?: string
  onProgress?: (percent: number) => void
  timeout?: number
}

function nameInAddress(url: string, type: string) {
  let name = url.split(/[?#]/)[0]!.split('/').pop() || 'file'
  try {
    name = decodeURIComponent(name)
  } catch {
    // Not encoded: the name is what stands there.
  }
  return name.includes('.') ? name : `${name}.${type.split(/[/;+]/)[1] ?? 'bin'}`
}

/** Fetches a file; the path is empty unless the status is 200. */
export async function downloadFile({ url, name, onProgress, timeout = TIMEOUT }: DownloadRequest) {
  const request = new XMLHttpRequest()
  request.open('GET', url)
  request.responseType = 'blob'
  request.timeout = timeout
  request.onprogress = reportTo(onProgress)
  await transfer('downloadFile', request)
  const content = request.response as Blob
  const path = request.status === 200 ? keepLocalFile(content, name ?? nameInAddress(url, content.type)) : ''
  return { statusCode: request.status, path }
}
