import { envConfig } from '@/core/config'
import { getUnifiedToken } from '@/core/gateway'
import { restClient, type ApiResponse, type RequestOptions } from '@/core/rest'

/** Passed by calls that show the loading overlay while they run. */
export const withLoading = true

/** Addresses the group's gateway instead of the tenant's service. */
export const gatewayBaseOptions = { baseURL: envConfig.gateway }

/** Fixed field of the calls that name the app as their platform. */
export const APP = { platformType: 'APP' }

interface OperationOptions extends Pick<
  RequestOptions,
  'toast' | 'loading' | 'baseURL' | 'header' | 'responseType' | 'once'
> {
  /** Fields that are always sent and win over the caller's. */
  fixed?: Record<string, unknown>
  /** The operation takes a single value and sends it in this field. */
  wrap?: string
  /** For services of the gateway that know the user by its own token. */
  unifiedToken?: boolean
}

async function unifiedTokenHeader() {
  const token = await getUnifiedToken()
  return { 'Oauth2-AccessToken': token, token }
}

type Operation<T, Q> = undefined extends Q
  ? (data?: Q) => Promise<ApiResponse<T>>
  : (data: Q) => Promise<ApiResponse<T>>

const operation =
  (method: 'get' | 'post' | 'put', once = false) =>
  <T = unknown, Q = object | undefined>(path: string, options: OperationOptions = {}) => {
    const { fixed, wrap, unifiedToken, ...request } = options
    const call = (data?: Q) => {
      const fields = wrap ? { [wrap]: data } : data
      const send = (header = request.header) =>
        restClient[method]<T>(path, fixed ? { ...fields, ...fixed } : fields, { once, ...request, header })
      return unifiedToken ? unifiedTokenHeader().then(send) : send()
    }
    return call as Operation<T, Q>
  }

/**
 * One line declares an operation: `get<Answer, Query>(path, options)`. Those that change something act once, however often
 * a request arrives.
 */
export const get = operation('get')
export const post = operation('post', true)
export const put = operation('put', true)
/** Only reads, though its fields travel as those of `post`. */
export const read = operation('post')
/** Changes something, though its fields travel as those of `get`. */
export const act = operation('get', true)
