import type { ApiResponse } from './rest'

/**
 * The server sends null for whatever it lacks, and defaults don't stand in for that: such fields are left out, as are
 * empty places in a list of records.
 */
export function withoutNulls<T>(value: T): T {
  if (Array.isArray(value)) {
    const isOfRecords = value.some((entry) => entry && typeof entry === 'object')
    return (isOfRecords ? value.filter((entry) => entry !== null) : value).map(withoutNulls) as T
  }
  if (!value || typeof value !== 'object' || Object.getPrototypeOf(value) !== Object.prototype) return value
  const known = Object.entries(value).filter(([, field]) => field !== null)
  return Object.fromEntries(known.map(([name, field]) => [name, withoutNulls(field)])) as T
}

/** Codes come as texts or as numbers. */
export const hasCode = (reply: Pick<ApiResponse, 'code'> | null | undefined, code: string) =>
  String(reply?.code) === code

/** The data of a successful reply; nothing when there are none, or when the call failed, which the client has told. */
export async function dataOf<T>(call: Promise<ApiResponse<T>>): Promise<NonNullable<T> | undefined> {
  const reply = await call.catch(() => undefined)
  return reply?.status ? (reply.data ?? undefined) : undefined
}

/** Several calls as one, which fails when one of them does. */
export async function allOf<T>(calls: Promise<ApiResponse<T>>[]): Promise<ApiResponse<(T | undefined)[]>> {
  const replies = await Promise.all(calls)
  return replies.find((reply) => !reply.status) ?? { status: true, data: replies.map(({ data }) => data as T) }
}

/** The records of an answer that should be a list. */
export const asList = <Row>(data?: Row[]) => (Array.isArray(data) ? data : [])
