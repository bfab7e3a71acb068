import { gatewayBaseOptions, get, post, read } from './define'

/** The gateway's release record of the app. */
export interface ReleaseInfo {
  version: string | number
  versionName?: string
  content?: string
  /** 0: a resource package; any other value: a full package. */
  updateType?: number | string
  releasePageUrl?: string
  releaseWgtUrl?: string
  releaseHarmonyWgtUrl?: string
  andriodUrl?: string
  plistUrl?: string
  /** The last full package; its version decides whether one is needed. */
  finalFullUpdateReleaseCO?: { version?: string | number }
}

const apiKovabaseInternalReleaseGetReleaseCurrentByTypeToAnonymous = get<ReleaseInfo, { type: string }>(
  '/kovabase/anonymous/internal/release/getReleaseCurrentByTypeToAnonymous',
  gatewayBaseOptions,
)
export const currentRelease = () =>
  apiKovabaseInternalReleaseGetReleaseCurrentByTypeToAnonymous({ type: 'tessera-interior-app' })

/** Release notes that the server publishes. */
export interface UpdateLogEntry {
  id: string
  versionName: string
  publishTime: number | string
  versionDetail?: string
}

export const apiVersionsPage = read<{ records?: UpdateLogEntry[]; total?: number }>('/versions/page')
export const apiVersionsInfo = get<UpdateLogEntry, { id: string }>('/versions/info')
/** The release whose notes the user should see now, if any; told but once. */
export const apiVersionsSelectCurrentUserNewPopupVersion = post<UpdateLogEntry | null>(
  '/versions/select/currentUser/newPopupVersion',
)
/** Whether there are entries that the user has not seen. */
export const apiVersionsCurrentUserHasUnRead = read<boolean>('/versions/currentUser/hasUnRead')
