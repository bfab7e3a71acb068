import { sendRequest } from '@/platform/http'
import { envConfig } from './config'
import { withoutNulls } from './reply'
import { restClient, type ApiResponse } from './rest'
import { onceASession } from './session'

const LIFETIME_SECONDS = 7200
const SPARE_SECONDS = 60

/** The gateway's services know the user by a token of their own; it lasts at most as long as the session. */
const unifiedToken = onceASession(() => ({ text: '', expiresAt: 0 }))

export function resetUnifiedToken() {
  unifiedToken().expiresAt = 0
}

export async function getUnifiedToken() {
  const now = Date.now()
  const session = restClient.sessionToken
  if (!session) throw new Error('当前用户未登录，无法获取 UC 网关 token')
  const known = unifiedToken()
  if (now < known.expiresAt) return known.text
  const answer = await sendRequest({
    url: `${envConfig.baseUrl}/auth/unifiedToken`,
    headers: { authorization: session },
  })
  const reply = answer.data as ApiResponse<{ token?: string; tokenExpiredSeconds?: number } | null> | null
  if (!reply?.status || !reply.data?.token) throw new Error(reply?.message || '获取 UC 网关 token 失败')
  const { token, tokenExpiredSeconds } = reply.data
  const lifetime = (tokenExpiredSeconds ?? LIFETIME_SECONDS) - SPARE_SECONDS
  Object.assign(known, { text: token, expiresAt: now + lifetime * 1000 })
  return token
}

interface AppCodes {
  appCode?: string
  subAppCode?: string
}

interface GatewayRequest extends AppCodes {
  path: string
  method?: 'GET' | 'POST'
  /** The query of a GET, the body of a POST. */
  payload?: object
  /** Set on the second attempt, which is the last. */
  isRetry?: boolean
}

const isTokenRefused = (message = '') => /token/i.test(message) && /expired|invalid|失效/i.test(message)

/** The gateway's answer as it came; showing a refusal is the caller's task. */
export async function gatewayRequest<T>(request: GatewayRequest): Promise<ApiResponse<T>> {
  const { path, method = 'GET', payload, appCode, subAppCode, isRetry } = request
  const answer = await sendRequest({
    url: envConfig.gateway + path,
    method,
    headers: {
      appcode: appCode ?? envConfig.appCode,
      subappcode: subAppCode ?? envConfig.subAppCode,
      'oauth2-accesstoken': await getUnifiedToken(),
      'Content-Type': 'application/json',
    },
    data: payload,
  })
  const reply = withoutNulls(answer.data) as ApiResponse<T>
  if (reply?.status || isRetry || !isTokenRefused(reply?.message)) return reply
  resetUnifiedToken()
  return gatewayRequest({ ...request, isRetry: true })
}

export const gatewayGet = <T>(path: string, payload?: object, codes?: AppCodes) =>
  gatewayRequest<T>({ ...codes, path, payload, method: 'GET' })
