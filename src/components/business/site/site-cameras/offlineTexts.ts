import { dayjs, formatDate } from '@/core/date'

/** Milliseconds, also as text, or a date as text. */
type OfflineTime = number | string | undefined

const UNITS: [name: string, ms: number][] = [
  ['天', 86_400_000],
  ['时', 3_600_000],
  ['分', 60_000],
]

const read = (offlineTime: OfflineTime) => (offlineTime ? dayjs(Number(offlineTime) || offlineTime).valueOf() : NaN)

export const formatOfflineMoment = (offlineTime: OfflineTime) =>
  formatDate(read(offlineTime), 'yyyy年MM月dd日 HH:mm:ss')

/** "1天5分3秒": units of which there are none are left out, but for the seconds. */
export function formatOfflineDuration(offlineTime: OfflineTime, now: number) {
  let rest = Math.max(now - read(offlineTime), 0)
  if (Number.isNaN(rest)) return ''
  let text = ''
  for (const [name, ms] of UNITS) {
    const count = Math.floor(rest / ms)
    if (count) text += count + name
    rest %= ms
  }
  return `${text}${Math.floor(rest / 1000)}秒`
}
