import { App } from '@capacitor/app'
import { phonePlugin } from './plugin'
import { facility, onPhoneEvent, phone } from './shell'

export const versionInfo = facility('versionInfo', async (_appId: string) => {
  const { appWgtVersion, versionCode, installTime, updateTime } = phone.facts
  return { version: appWgtVersion, versionCode, installTime, updateTime }
})

export const bundleId = () => phone.facts.appId
export const installChannel = () => phone.facts.channel
export const hasPrivacyConsent = () => phone.facts.privacyConsent
export const launchArguments = () => phone.facts.launchArguments
export const clearLaunchArguments = () => void (phone.facts.launchArguments = '')

export const closeSplash = facility('closeSplash', () => phonePlugin.closeSplash())
export const quitApp = facility('quitApp', () => phonePlugin.quit())
export const openAppSettings = facility('openAppSettings', () => phonePlugin.openSettings())
export const installPackage = facility('installPackage', (path: string) => phonePlugin.installPackage({ path }))
/** Sends the app to the background; it goes on where it was left. */
export const leaveApp = facility('leaveApp', () => App.minimizeApp())
export const restartApp = facility('restartApp', async () => location.replace('/'))
/** Starts it again on the page where it is. */
export const reloadApp = facility('reloadApp', async () => location.reload())

export function onForegroundChange(run: (foreground: boolean) => unknown) {
  onPhoneEvent('foregroundChange', run)
  void App.addListener('appStateChange', ({ isActive }) => run(isActive))
  // A link that wakes the app arrives before the app is in the foreground.
  void App.addListener('appUrlOpen', ({ url }) => void (phone.facts.launchArguments = url))
}

export const onNewPath = (run: (event: { path?: string }) => unknown) => onPhoneEvent('newPath', run)

/** The phone's own back button; browsers go back in their history instead. */
export function onDeviceBack(run: () => unknown) {
  onPhoneEvent('deviceBack', run)
  void App.addListener('backButton', run)
}
