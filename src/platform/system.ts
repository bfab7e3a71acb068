import { phone } from './shell'

/** The phone as its user agent names it: "Android 14; 23013RK75C Build/…" or "iPhone; CPU iPhone OS 17_2 like …". */
function readUserAgent(ua: string) {
  const android = /Android ([\d.]+);(?: [a-z]{2}-[a-z]{2};)? ([^;)]+?)(?: Build[^;)]*)?[;)]/.exec(ua)
  if (android) return { model: android[2]!, system: `Android ${android[1]}`, version: android[1]! }
  const ios = /(iPhone|iPad|iPod).*? OS ([\d_]+)/.exec(ua)
  const version = ios?.[2]!.replaceAll('_', '.') ?? ''
  return { model: ios?.[1] ?? '', system: ios ? `iOS ${version}` : '', version }
}

/** A length that the styles know, in px. */
const inset = (name: string) =>
  Math.round(parseFloat(getComputedStyle(document.documentElement).getPropertyValue(name))) || 0

/** Measures are those of the app: on a wide screen it keeps a phone's width. */
export function systemInfo() {
  const frame = document.querySelector('.app')
  const safeArea = { top: inset('--safe-top'), bottom: inset('--safe-bottom'), left: 0, right: 0 }
  const { osName, appId, appName, appVersion, appWgtVersion, brand } = phone.facts
  return {
    ...readUserAgent(navigator.userAgent),
    ua: navigator.userAgent,
    osName,
    platform: osName,
    brand,
    language: navigator.language,
    screenWidth: frame?.clientWidth || innerWidth,
    screenHeight: frame?.clientHeight || innerHeight,
    pixelRatio: devicePixelRatio,
    statusBarHeight: safeArea.top,
    safeArea,
    safeAreaBottom: safeArea.bottom,
    appId,
    appName,
    appVersion,
    appWgtVersion,
  }
}
