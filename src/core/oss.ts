import { envConfig } from './config'
import { toUrlSafeBase64 } from './encoding'
import { stripQuery } from './format'
import { isWebAddress, STORAGES } from './hosts'
import { rawRequest } from './http'

export const IMAGE_EXTENSIONS = 'PNG JPG JPEG BMP GIF WEBP SVG TIFF JFIF RAW TIF ICO AI PSD'.split(' ')
export const VIDEO_EXTENSIONS = 'MP4 MOV AVI TS RMVB RM FLV 3GP OGV'.split(' ')

const DEFAULT_WIDTH = 1080

/** The whole text when it has no point: pages also ask about bare extensions. */
const afterLastPoint = (text: string) => text.slice(text.lastIndexOf('.') + 1).toUpperCase()

const hasExtension = (extensions: string[]) => (address: string | null | undefined) =>
  !!address && extensions.includes(afterLastPoint(stripQuery(address)))

export const isImageUrl = hasExtension(IMAGE_EXTENSIONS)
export const isVideoUrl = hasExtension(VIDEO_EXTENSIONS)

/** What follows the last "." of the file's name; empty when there is none. */
export const fileExtension = (path: string) => /\.([^./]*)$/.exec(path)?.[1] ?? ''

export const randomFileName = () => `${Date.now()}-${Math.random().toString(16).slice(2)}`

/** Puts the delivery host in place of a bucket's. */
export const mapOssHostToCdn = (address: string) =>
  envConfig.ossHostMap.reduce((mapped, [bucket, delivery]) => mapped.replace(bucket, () => delivery), address)

export interface OssUrlOptions {
  /** An object key or a whole address. */
  path?: string | null
  /** Width in pixels to which the storage service scales pictures. */
  process?: number | string
  ossIsPro?: boolean
  isKova?: boolean
  /** The plain address of the stored file. */
  isDefault?: boolean
}

function deliveryBase({ ossIsPro, isKova }: OssUrlOptions) {
  if (isKova) return ossIsPro ? envConfig.ossCdnKovaProUrl : envConfig.ossCdnKovaUrl
  return ossIsPro ? envConfig.ossCdnProUrl : envConfig.ossCdnUrl
}

/** Everything travels over https, unless the configuration itself names an http address. */
const secure = (address: string) =>
  STORAGES.some((base) => address.startsWith(`${base}/`)) ? address : address.replace(/^http:/i, 'https:')

/** The address at which a stored file is shown. */
export function buildOssUrl(options: OssUrlOptions): string {
  const { path, process, isDefault } = options
  // Files that are still on the phone have an address already.
  if (!path || /^(blob|data):/.test(path)) return path ?? ''
  // Object keys never begin with a slash.
  const address = isWebAddress(path) ? secure(path) : `${deliveryBase(options)}/${path.replace(/^\/+/, '')}`
  const { ossPassThroughHost } = envConfig
  if (isDefault || (ossPassThroughHost && address.includes(ossPassThroughHost))) return address
  const extension = afterLastPoint(address)
  const mapped = mapOssHostToCdn(address)
  if (extension !== 'HEIC' && !IMAGE_EXTENSIONS.includes(extension)) return mapped
  const format = extension === 'HEIC' ? '/format,jpg' : ''
  const separator = mapped.includes('?') ? '&' : '?'
  return `${mapped}${separator}x-oss-process=image/resize,w_${Number(process) || DEFAULT_WIDTH}${format}`
}

type ImageInfo = Partial<Record<'ImageWidth' | 'ImageHeight' | 'FileSize', { value: string | number }>>

// The storage service neither scales nor draws on larger pictures.
const MOST_PIXELS = 16_384
const MOST_BYTES = 20_971_520

/** What the storage service tells of a picture by its plain address; `known` is false when it has none there. */
export async function inspectPicture(address: string) {
  const info = await rawRequest<ImageInfo>({ url: `${address}?x-oss-process=image/info` })
  const measure = (name: keyof ImageInfo) => Number(info?.[name]?.value ?? 0)
  const [width, height] = [measure('ImageWidth'), measure('ImageHeight')]
  const isTooLarge = Math.max(width, height) > MOST_PIXELS || measure('FileSize') > MOST_BYTES
  return { known: !!info, width, height, isTooLarge }
}

/** Where the code and the text stand, in proportion to the picture. */
function measureWatermark(width: number, height: number) {
  const isStrip = Math.max(width / height, height / width) > 2
  const base = isStrip ? Math.min(width, height) : Math.max(width, height)
  const scale = Math.round((base / 450) * 10)
  const textX = Math.round(scale / 1.2)
  const textY = Math.round(scale / 2)
  const codeY = Math.round(2 * textY + scale)
  return {
    scale,
    radius: Math.round(250 / (500 / ((scale / 100) * 500))),
    code: [scale, codeY],
    size: Math.round(codeY / 2),
    text: [textX, textY],
    shadows: [0.9, 0.85].map((part) => [Math.round(part * textX), Math.round(part * textY)]),
  }
}

const corner = ([x, y]: number[]) => `g_se,x_${x},y_${y}`

/** The address of a picture with a code and a line of text drawn into its corner, where the service can do it. */
export async function buildWatermarkUrl(options: { path: string; watermarkImage?: string; text?: string }) {
  const { path, watermarkImage, text } = options
  const address = stripQuery(buildOssUrl({ path }))
  const isStored = envConfig.ossStorageHosts.some((fragment) => address.includes(fragment))
  if (!isStored || !watermarkImage) return address
  const { width, height, isTooLarge } = await inspectPicture(address)
  if (isTooLarge) return address

  const { scale, radius, code, size, text: place, shadows } = measureWatermark(width || 500, height || 500)
  const picture = `${watermarkImage}?x-oss-process=image/resize,p_${scale}/circle,r_${radius}/format,png`
  const font = `type_${toUrlSafeBase64('fangzhengheiti')},size_${size}`
  const line = `watermark,text_${toUrlSafeBase64(text || '扫码看更多')},${font}`
  const steps = [
    `watermark,image_${toUrlSafeBase64(picture)},${corner(code)}`,
    ...shadows.map((shadow) => `${line},color_000000,shadow_100,t_100,${corner(shadow)}`),
    `${line},color_FFFFFF,${corner(place)}`,
  ]
  return `${address}?x-oss-process=image/${steps.join('/')}`
}

/** Shown for people without a picture of their own. */
export const DEFAULT_AVATAR = buildOssUrl({
  path: 'KOVA/field-kit-frontend/images/common/defaultHead.png',
  isKova: true,
})

/** Shown for people who have not stored the code of their WeChat account. */
export const DEFAULT_QR_CODE = buildOssUrl({ path: 'VELK/images/common/qr-code.png' })
