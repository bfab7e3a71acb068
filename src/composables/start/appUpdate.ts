import { currentRelease, type ReleaseInfo } from '@/api/release'
import { push } from '@/core/navigation'
import { removeStorage, setPhoneStorageJson } from '@/core/storage'
import { compareVersions } from '@/core/versions'
import { versionInfo } from '@/platform/runtime'
import { hasShell } from '@/platform/shell'
import { systemInfo } from '@/platform/system'

const PACKAGE_INFO_KEY = '__package_info__'

/** The release with what the upgrade page must know of the installed app. */
export interface FoundRelease extends ReleaseInfo {
  platform: string
  widgetInfo: { version: string; versionCode: string }
}

export type UpdateCheckResult =
  | { data: FoundRelease; status: boolean; err: false }
  /** The check could not be made. */
  | { data: null; status: null; err: true }

async function findRelease(): Promise<FoundRelease> {
  const { appId, appVersion, platform } = systemInfo()
  if (!appId || !appVersion) throw new Error('The installed app is not known')
  const widgetInfo = await versionInfo(appId)
  if (!widgetInfo.versionCode) throw new Error('The installed version is not known')
  const reply = await currentRelease()
  if (!reply.status || !reply.data) throw new Error(reply.message)
  return { ...reply.data, platform, widgetInfo }
}

/** Asks for the current release and opens the upgrade page when it is newer than the installed one. */
export async function checkAppUpdate(): Promise<UpdateCheckResult> {
  try {
    const data = await findRelease()
    const isNewer = hasShell && compareVersions(data.widgetInfo.versionCode, data.version) < 0
    if (isNewer) {
      setPhoneStorageJson(PACKAGE_INFO_KEY, data)
      await push('upgrade', { local_storage_key: PACKAGE_INFO_KEY }).catch(() => removeStorage(PACKAGE_INFO_KEY))
    }
    return { data, status: isNewer, err: false }
  } catch {
    return { data: null, status: null, err: true }
  }
}
