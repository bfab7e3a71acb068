import type { FoundRelease } from '@/composables/start/appUpdate'
import { wait } from '@/core/clock'
import { envConfig } from '@/core/config'
import { showToast, withOverlay } from '@/core/feedback'
import { isOwnAddress, isWebAddress } from '@/core/hosts'
import { getStorageJson, setPhoneStorageJson } from '@/core/storage'
import { openOutside } from '@/platform/browser'
import { downloadFile } from '@/platform/http'
import { bundleId, installChannel, installPackage, restartApp } from '@/platform/runtime'
import { systemInfo } from '@/platform/system'

const RESTART_DELAY = 1000
const INSTALLED_KEY = '__installed_package__'
const { stores } = envConfig

const isFromAppStore = () => systemInfo().osName === 'ios' && bundleId() === stores.iosBundleId

/** The store's app link comes first, its web address serves phones without the store. */
function storePages({ releasePageUrl = '' }: FoundRelease) {
  const { osName } = systemInfo()
  if (isFromAppStore()) {
    const page = `apps.apple.com/app/id${stores.appStoreId}`
    return [`itms-apps://${page}`, `https://${page}`]
  }
  if (osName === 'harmonyos') {
    const page = `appgallery.huawei.com/app/detail?id=${stores.appGalleryId}`
    return [`store://${page}`, `https://${page}`]
  }
  if (osName === 'android' && installChannel() === 'yyb') return [`market://details?id=${stores.androidPackage}`]
  return isWebAddress(releasePageUrl) ? [releasePageUrl] : []
}

/** Full packages are only installed from outside the app. False when the phone opens none of the pages that have them. */
export async function openStorePage(release: FoundRelease) {
  for (const page of storePages(release)) {
    const opened = await openOutside(page).then(
      () => true,
      () => false,
    )
    if (opened) return true
  }
  showToast(isFromAppStore() ? '跳转失败，请手动前往App Store更新' : '暂无下载地址，请联系管理员')
  return false
}

const packageAddress = ({ releaseHarmonyWgtUrl, releaseWgtUrl }: FoundRelease) =>
  systemInfo().osName === 'harmonyos' ? releaseHarmonyWgtUrl : releaseWgtUrl

const packageMark = (release: FoundRelease) => `${release.version} ${packageAddress(release)}`

/** A package that left the app older than its release would be installed again at every start. */
export const wasInstalled = (release: FoundRelease) => getStorageJson(INSTALLED_KEY) === packageMark(release)

/** Downloads and installs the resource package and starts the app anew; fails with the installer's message. */
export async function installResourcePackage(release: FoundRelease) {
  const url = packageAddress(release)
  // The package becomes the app: it is taken from the company's own stores only.
  if (!url || !isOwnAddress(url)) throw new Error('没有可用的更新包')
  const { statusCode, path } = await downloadFile({ url, name: `new_wgt_${Date.now()}.wgt` })
  if (statusCode !== 200) throw new Error('下载失败，请检查网络后重试')
  await installPackage(path)
  setPhoneStorageJson(INSTALLED_KEY, packageMark(release))
  await withOverlay(() => wait(RESTART_DELAY))
  await restartApp()
}
