import { sendRequest, type HttpRequest } from '@/platform/http'

interface RawRequest extends Pick<
  HttpRequest,
  'url' | 'method' | 'dataType' | 'responseType' | 'withCredentials' | 'timeout'
> {
  /** The query of a GET, the body of every other method. */
  params?: object
}

/** A request to a service outside: without the app's headers, and null for any answer but 200. */
export async function rawRequest<T>({ params = {}, ...request }: RawRequest): Promise<T | null> {
  const answer = await sendRequest({ ...request, data: params })
  return answer.statusCode === 200 ? (answer.data as T) : null
}
