/*
 * Gathers a report on the phone, the app and its permissions. `collectDeviceInfo` runs three
 * collectors side by side and joins their results with the system information. Failed calls for
 * network, permissions and install times become default values, whereas a refused release request
 * rejects the whole report.
 */
import { currentRelease } from '@/api/release'
import { getStorageJson } from '@/core/storage'
import { networkType } from '@/platform/network'
import { hasPermission, permissionStates } from '@/platform/permissions'
import { bundleId, installChannel, versionInfo } from '@/platform/runtime'
import { systemInfo } from '@/platform/system'
import { useUserStore } from '@/stores/userState'

/**
 * Listed without the prefix 'android.permission.', which is added when asking; the same names are
 * the keys of the result.
 */
export const ANDROID_PERMISSIONS = [
  'ACCESS_FINE_LOCATION',
  'ACCESS_COARSE_LOCATION',
  'CAMERA',
  'RECORD_AUDIO',
  'READ_EXTERNAL_STORAGE',
  'WRITE_EXTERNAL_STORAGE',
  'READ_PHONE_STATE',
  'CALL_PHONE',
] as const

export type AndroidPermissions = Record<(typeof ANDROID_PERMISSIONS)[number], boolean>

async function getNetworkInfo() {
  // A failed call and an empty answer both end as 'unknown' and not connected, while 'none' keeps
  // its name but is not connected either.
  const type = await networkType().catch(() => null)
  return { networkType: type ?? 'unknown', isConnected: !!type && type !== 'none' }
}

async function getAppInfo() {
  const { appId, appName, appWgtVersion } = systemInfo()
  const reply = await currentRelease()
  // Only a refusal stops here; an accepted reply without data goes on and leaves `lastVersion`
  // empty.
  if (!reply.status) throw new Error(reply.message)
  const { installTime, updateTime } = await versionInfo(appId).catch(() => ({ installTime: '', updateTime: '' }))
  // Without a stored start the launch time is 0; a start at 1,000 read at 4,500 gives 3,500.
  const startedAt = getStorageJson<number>('APP_START_TIME')
  return {
    appName,
    appId,
    bundleId: bundleId(),
    lastVersion: reply.data?.versionName ?? '',
    currentVerison: appWgtVersion,
    userId: useUserStore().userInfo?.id ?? '',
    androidChannel: installChannel(),
    /** Milliseconds since the app was started. */
    launchTime: startedAt ? Date.now() - startedAt : 0,
    installTime,
    updateTime,
  }
}

async function getAndroidPermissions() {
  // Caught for each name, so one failed question counts as not granted and doesn't spoil the other
  // answers.
  const isGranted = (name: string) => hasPermission(`android.permission.${name}`).catch(() => false)
  const answers = await Promise.all(ANDROID_PERMISSIONS.map(async (name) => [name, await isGranted(name)] as const))
  return Object.fromEntries(answers) as AndroidPermissions
}

/** What the phone does not tell counts as not allowed. */
async function getPermissionInfo() {
  const states = await permissionStates().catch(() => null)
  // Stays null on other systems, where the location is judged by the general state; on Android
  // either the fine or the coarse permission is enough.
  const android = systemInfo().osName === 'android' ? await getAndroidPermissions() : null
  return {
    locationEnabled: states?.locationEnabled ?? false,
    location: android
      ? android.ACCESS_FINE_LOCATION || android.ACCESS_COARSE_LOCATION
      : states?.location === 'authorized',
    camera: states?.camera === 'authorized',
    microphone: states?.microphone === 'authorized',
    notification: states?.notification === 'authorized',
    album: states?.album === 'authorized',
    android,
  }
}

/** What support staff need to know of a user's phone. Fails without the release record. */
export async function collectDeviceInfo() {
  // The first rejection rejects all three, so no partial report is returned.
  const [network, app, permissions] = await Promise.all([getNetworkInfo(), getAppInfo(), getPermissionInfo()])
  return { device: systemInfo(), network, app, permissions }
}

export type DeviceInfo = Awaited<ReturnType<typeof collectDeviceInfo>>
