import type { CallingCard } from '@/api/card'
import type { DecorationImage, DecorationItem, DecorationJump } from '@/api/decoration'
import { envConfig } from '@/core/config'
import { cssLength } from '@/core/css'
import { back, openPath } from '@/core/navigation'
import { buildOssUrl } from '@/core/oss'

/** What the renderer hands to every block. */
export interface BlockProps {
  item: DecorationItem
  /** The business card of who shared the page. */
  callingCardInfo?: CallingCard
  shareUserId?: string
  /** In design units, where a cell of a cube sets it. */
  itemHeight?: number
}

/** The staff's app; customers see the same pages in another. */
const CLIENT_MODE = 'B'

export const isShownHere = (clientMode?: string[]) => !!clientMode?.includes(CLIENT_MODE)

export const rpx = (length: number) => cssLength(`${length}rpx`)

export const addressOf = ([first]: DecorationImage[] = []) => first?.fullPath || first?.ossKey || ''

export const pictureOf = (path: string, width: number) => buildOssUrl({ path, process: width, isKova: true })

const STEPS = { push: 'push', pushTab: 'tab', replace: 'replace', replaceAll: 'replaceAll' } as const

/** Leads to a page of the app; what names none does nothing. */
export async function followDecorationJump(jump?: DecorationJump) {
  const { navigateType = '', path = '' } = jump?.router?.[envConfig.appCode] ?? {}
  if (navigateType === 'back') return back()
  if (Object.hasOwn(STEPS, navigateType)) await openPath(path, STEPS[navigateType as keyof typeof STEPS])
}
