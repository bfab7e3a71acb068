/*
 * Turns one DeviceInfo snapshot into titled sections of label and value rows, and such sections
 * into plain text. describePhone passes the snapshot to a row builder for each larger section and
 * writes the two network rows itself. The builders share small helpers that decide what an empty
 * value becomes: a placeholder, or no row at all. sectionsAsText reads finished sections alone, so
 * its text keeps their rows and order.
 */
import { ANDROID_PERMISSIONS, type AndroidPermissions, type DeviceInfo } from '@/composables/start/deviceInfo'
import { formatDate } from '@/core/date'
import type { InfoRow } from '@/core/kit'

export interface InfoSection {
  title: string
  rows: InfoRow[]
}

const HOUR = 3_600_000

/**
 * The Record type demands a label for each key of AndroidPermissions, so a permission added there
 * won't compile until it is named here.
 */
const PERMISSION_LABELS: Record<keyof AndroidPermissions, string> = {
  ACCESS_FINE_LOCATION: '精确定位',
  ACCESS_COARSE_LOCATION: '粗略定位',
  CAMERA: '相机',
  RECORD_AUDIO: '录音（麦克风）',
  READ_EXTERNAL_STORAGE: '读取外部存储（相册/文件）',
  WRITE_EXTERNAL_STORAGE: '写入外部存储（保存文件）',
  READ_PHONE_STATE: '读取手机状态（设备信息）',
  CALL_PHONE: '拨打电话',
}

/**
 * String() turns numbers into text, so a 0 stays visible as "0".
 */
const row = (label: string, value: string | number) => ({ label, value: String(value) })
const known = (label: string, value: string) => row(label, value || '未知')
/** Left out when the phone does not tell. */
const optional = (label: string, value: string) => (value ? [row(label, value)] : [])
/**
 * Falls back to the raw value when formatDate gives an empty result, so the row still shows what
 * the phone reported.
 */
const time = (value: string) => formatDate(value, 'yyyy-MM-dd HH:mm:ss') || value
const toneOf = (granted: boolean) => (granted ? 'brand' : 'danger')
const permission = (label: string, granted: boolean): InfoRow => ({
  label,
  value: granted ? '已授权' : '未授权',
  tone: toneOf(granted),
})

/**
 * A launchTime of 5,400,000 divided by HOUR gives "1.50小时"; 0 becomes the empty text that known
 * replaces with 未知.
 */
function appRows({ app, device }: DeviceInfo): InfoRow[] {
  return [
    known('应用名称', app.appName),
    known('线上版本号', app.lastVersion),
    known('本地版本号', app.currentVerison),
    known('应用ID', app.appId),
    known('包名/Bundle ID', app.bundleId),
    row('用户ID', app.userId || '未登录'),
    known('启动时长', app.launchTime ? `${(app.launchTime / HOUR).toFixed(2)}小时` : ''),
    ...(device.osName === 'ios' ? optional('Bundle ID', app.bundleId) : []),
    ...(device.osName === 'android' ? optional('安卓渠道', app.androidChannel) : []),
    ...optional('安装时间', time(app.installTime)),
    ...optional('更新时间', time(app.updateTime)),
  ]
}

function deviceRows({ device }: DeviceInfo): InfoRow[] {
  const { top, bottom, left, right } = device.safeArea
  return [
    row('平台', device.platform || 'unknown'),
    row('ua', device.ua || 'unknown'),
    known('设备型号', device.model),
    known('设备品牌', device.brand),
    known('系统版本', device.system),
    known('系统语言', device.language),
    row('屏幕宽度', `${device.screenWidth}px`),
    row('屏幕高度', `${device.screenHeight}px`),
    row('设备像素比', device.pixelRatio),
    row('状态栏高度', `${device.statusBarHeight}px`),
    row('安全区域', `top:${top} bottom:${bottom} left:${left} right:${right}`),
  ]
}

/**
 * The presence of the android permissions, not osName, picks the longer list. Otherwise the
 * general flags are shown, with the album for ios alone.
 */
function permissionRows({ permissions, device }: DeviceInfo): InfoRow[] {
  const { locationEnabled, location, android } = permissions
  // Counts only while the location service is on; when it is off, the row says 未开启 whatever the
  // app was granted.
  const locationText = location ? '已开启并授权' : '已开启但未授权'
  const service: InfoRow = {
    label: '定位服务',
    value: locationEnabled ? locationText : '未开启',
    tone: toneOf(locationEnabled && location),
  }
  const notification = permission('通知', permissions.notification)
  if (android) {
    return [
      service,
      notification,
      ...ANDROID_PERMISSIONS.map((name) => permission(PERMISSION_LABELS[name], android[name])),
    ]
  }
  return [
    service,
    permission('定位授权', location),
    permission('摄像头', permissions.camera),
    permission('麦克风', permissions.microphone),
    notification,
    ...(device.osName === 'ios' ? [permission('相册', permissions.album)] : []),
  ]
}

export const describePhone = (info: DeviceInfo): InfoSection[] => [
  { title: '应用信息', rows: appRows(info) },
  { title: '设备信息', rows: deviceRows(info) },
  {
    title: '网络信息',
    rows: [row('网络类型', info.network.networkType), row('是否联网', info.network.isConnected ? '是' : '否')],
  },
  { title: '权限信息', rows: permissionRows(info) },
]

/**
 * Rows are joined by line breaks and sections by a blank line.
 */
export const sectionsAsText = (sections: InfoSection[]) =>
  sections
    .map(({ title, rows }) =>
      [`========== ${title} ==========`, ...rows.map(({ label, value }) => `${label}: ${value}`)].join('\n'),
    )
    .join('\n\n')
