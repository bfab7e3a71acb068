import type { FoundRelease } from '@/composables/appUpdate'
import { wait } from '@/core/clock'
import { envConfig } from '@/core/config'
import { showToast, withOverlay } from '@/core/feedback'
import { isOwnAddress, isWebAddress } from '@/core/hosts'
import { openOutside } from '@/platform/browser'
import { downloadFile } from '@/platform/http'
import { bundleId, installChannel, installPackage, restartApp } from '@/platform/runtime'
import { systemInfo } from '@/platform/system'

const RESTART_DELAY = 1000
const { stores } = envConfig

/** Tries the store's app link first and its web address when the phone has no such store. */
async function openFirst(...addresses: string[]) {
  for (const address of addresses) {
    const opened = await openOutside(address).then(
      () => true,
      () => false,
    )
    if (opened) return true
  }
  return false
}

/** A full package is only installed from outside the app. */
export async function openStorePage(release: FoundRelease) {
  const { osName } = systemInfo()
  if (osName === 'ios' && bundleId() === stores.iosBundleId) {
    const path = `apps.apple.com/app/id${stores.appStoreId}`
    const opened = await openFirst(`itms-apps://${path}`, `https://${path}`)
    if (!opened) showToast('跳转失败，请手动前往App Store更新')
  } else if (osName === 'harmonyos') {
    const page = `appgallery.huawei.com/app/detail?id=${stores.appGalleryId}`
    await openFirst(`store://${page}`, `https://${page}`)
  } else if (osName === 'android' && installChannel() === 'yyb') {
    await openFirst(`market://details?id=${stores.androidPackage}`)
  } else if (release.releasePageUrl && isWebAddress(release.releasePageUrl)) {
    await openFirst(release.releasePageUrl)
  } else {
    showToast('暂无下载地址，请联系管理员')
  }
}

/** Downloads and installs the resource package and starts the app anew; fails with the installer's message. */
export async function installResourcePackage(release: FoundRelease) {
  const url = systemInfo().osName === 'harmonyos' ? release.releaseHarmonyWgtUrl : release.releaseWgtUrl
  // The package becomes the app: it is taken from the company's own stores only.
  if (!url || !isOwnAddress(url)) throw new Error('没有可用的更新包')
  const { statusCode, path } = await downloadFile({ url, name: `new_wgt_${Date.now()}.wgt` })
  if (statusCode !== 200) throw new Error(`下载失败（${statusCode}）`)
  await installPackage(path)
  await withOverlay(() => wait(RESTART_DELAY))
  await restartApp()
}
