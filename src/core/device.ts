/*
 * Joins calls to the phone with the questions and toasts around them. A permission has two
 * separate steps: first its purpose is explained and agreed to, and after a refusal a second
 * dialog leads to the settings. A failed copy only becomes a text to show, whereas failures with a
 * picture or a login code may show a toast and still reject, so callers must catch them.
 */
import { openOutside } from '@/platform/browser'
import { writeClipboard } from '@/platform/clipboard'
import { imageInfo } from '@/platform/media'
import { hasPermission } from '@/platform/permissions'
import { dial } from '@/platform/phone'
import { openAppSettings } from '@/platform/runtime'
import { systemInfo } from '@/platform/system'
import { wechatLoginCode } from '@/platform/wechat'
import { envConfig } from './config'
import { toBase64 } from './encoding'
import { askUser, chooseAction, showModalDialog, showToast } from './feedback'
import { isWebAddress } from './hosts'
import { push } from './navigation'

/**
 * `as const` keeps each value a literal type; without it the type derived below would widen to any
 * string, and a misspelled permission would compile.
 */
export const AndroidPermission = {
  ACCESS_FINE_LOCATION: 'android.permission.ACCESS_FINE_LOCATION',
  READ_EXTERNAL_STORAGE: 'android.permission.READ_EXTERNAL_STORAGE',
  WRITE_EXTERNAL_STORAGE: 'android.permission.WRITE_EXTERNAL_STORAGE',
  CAMERA: 'android.permission.CAMERA',
  CALL_PHONE: 'android.permission.CALL_PHONE',
  RECORD_AUDIO: 'android.permission.RECORD_AUDIO',
  READ_CONTACTS: 'android.permission.READ_CONTACTS',
  WRITE_CONTACTS: 'android.permission.WRITE_CONTACTS',
  READ_CALENDAR: 'android.permission.READ_CALENDAR',
  WRITE_CALENDAR: 'android.permission.WRITE_CALENDAR',
  READ_SMS: 'android.permission.READ_SMS',
  SEND_SMS: 'android.permission.SEND_SMS',
  RECEIVE_SMS: 'android.permission.RECEIVE_SMS',
  READ_PHONE_STATE: 'android.permission.READ_PHONE_STATE',
  READ_CALL_LOG: 'android.permission.READ_CALL_LOG',
} as const

export type AndroidPermissionName = (typeof AndroidPermission)[keyof typeof AndroidPermission]

/**
 * Partial, as only some permissions have texts of their own, so a lookup may give undefined:
 * READ_SMS, for instance, is explained under the general title.
 */
const PERMISSION_PROMPT_TEXTS: Partial<Record<AndroidPermissionName, { title: string; failDescribe: string }>> = {
  [AndroidPermission.ACCESS_FINE_LOCATION]: {
    title: '定位权限使用说明',
    failDescribe: '获取定位权限失败或您已禁用相关权限，请手动打开授权或检查系统定位开关',
  },
  [AndroidPermission.READ_EXTERNAL_STORAGE]: {
    title: '相册权限使用说明',
    failDescribe: '获取相册权限失败或您已禁用相关权限，请手动打开授权',
  },
  [AndroidPermission.WRITE_EXTERNAL_STORAGE]: {
    title: '相册写入权限使用说明',
    failDescribe: '获取相册写入权限失败或您已禁用相关权限，请手动打开授权',
  },
  [AndroidPermission.CAMERA]: {
    title: '拍摄权限使用说明',
    failDescribe: '获取拍摄权限失败或您已禁用相关权限，请手动打开授权',
  },
  [AndroidPermission.CALL_PHONE]: {
    title: '拨打电话权限使用说明',
    failDescribe: '获取拨打电话权限失败或您已禁用相关权限，请手动打开授权',
  },
}

/**
 * Tells what a permission is for before the phone itself asks; answers whether to go on to the action that needs it.
 * On iOS the system's own question carries the reason.
 */
export async function requestAndroidPermission(permission: AndroidPermissionName, reason: string) {
  // On iOS the check isn't made at all. Elsewhere a check that fails counts as not granted, so the
  // user is asked instead of the error ending the action.
  if (systemInfo().osName === 'ios' || (await hasPermission(permission).catch(() => false))) return true
  const title = PERMISSION_PROMPT_TEXTS[permission]?.title ?? '权限使用说明'
  const agreed = await askUser({ title, content: reason })
  if (!agreed) showToast('用户已取消授权')
  return agreed
}

/** Leads to the phone's settings after a permission was refused. */
export function promptPermissionSettings(permission: AndroidPermissionName) {
  showModalDialog({
    title: '提示',
    content: PERMISSION_PROMPT_TEXTS[permission]?.failDescribe,
    confirmText: '去设置授权',
    confirm: () => void openAppSettings().catch(() => showToast('请在手机的系统设置中打开授权')),
    cancel: () => showToast('用户已取消'),
  })
}

export async function copyText({ text = '', successTips = '', failTips = '' }) {
  if (!text) return
  const tips = await writeClipboard(text).then(
    () => successTips,
    () => failTips,
  )
  if (tips) showToast(tips)
}

/** Dials the number, or the one chosen from a list. */
export async function callPhone(number: string | string[] | null | undefined) {
  // The sheet offers the first six entries of a list. Closing it rejects, which becomes null here
  // and ends the call without dialling.
  const chosen = Array.isArray(number) ? await chooseAction(number).catch(() => null) : { value: number }
  // Only what stands before the first digit is cut: "总机 0571-88886666" gives "0571-88886666". A
  // text without digits leaves nothing to dial.
  const digits = typeof chosen?.value === 'string' && chosen.value.replace(/^\D+/, '')
  if (digits) await dial(digits)
}

/** Opens a web address in the phone's browser. */
export async function openInBrowser(address: string) {
  if (isWebAddress(address)) await openOutside(address)
  else showToast('无法打开该链接')
}

/** Shows a stored document through the online preview service. */
export function previewDocument(address: string, title = '') {
  // Base64 may hold "+", "/" and "=", so it is escaped as well; a bare "+" in a query is commonly
  // read as a blank.
  const url = `${envConfig.previewUrl}/onlinePreview?url=${encodeURIComponent(toBase64(address))}`
  return push('h5', { url, title: title || undefined })
}

/** Size and local path of a picture; a label names it in the toast about a failure. */
export async function loadImageInfo(source: string, label = '') {
  if (!source) throw new Error('')
  try {
    // Without `await` a rejection would pass by the catch below, and no toast would appear.
    return await imageInfo(source)
  } catch (error) {
    if (label) showToast(`获取${label}图片信息失败：${source}`)
    throw error
  }
}

/** Design units (750 to the screen's width) in pixels. */
export const rpxToPx = (value: number) => Number(((value * systemInfo().screenWidth) / 750).toFixed(2))

export async function getWechatLoginCode() {
  try {
    return { code: await wechatLoginCode() }
  } catch (error) {
    // What was thrown needn't be an Error, so a text is made of it either way. A failure that fits
    // neither pattern is thrown on without a toast.
    const text = error instanceof Error ? error.message : String(error)
    if (text.includes('ENOTFOUND')) showToast('网络连接失败，请检查网络设置')
    if (text.includes('login:fail')) showToast('登录失败，请重试')
    throw error
  }
}
