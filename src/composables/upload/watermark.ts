/*
 * Redraws photos with a panel of text lines and a logo, as a template from the tenant's parameters
 * lays down. The template is fetched first; without an enabled field the photos go back untouched
 * and no location is asked for. Otherwise the names, the address and the time are gathered once
 * and turned into lines that all photos of the call share. Each photo is then scaled, drawn on a
 * canvas and saved as a new file that takes the original's place.
 */
import { apiTenantParamList } from '@/api/tenant'
import { envConfig } from '@/core/config'
import { formatDate } from '@/core/date'
import { withOverlay } from '@/core/feedback'
import { getCurrentLocation, reverseGeocode } from '@/core/location'
import { buildOssUrl } from '@/core/oss'
import { releaseLocalFile } from '@/platform/files'
import { compressImage, imageInfo, type LocalFile } from '@/platform/media'
import { systemInfo } from '@/platform/system'
import { useUserStore } from '@/stores/userState'
import { loadPicture, renderToFile } from './canvasJob'
import { layoutWatermark, type WatermarkLine, type WatermarkStyle } from './watermarkLayout'

/** The company's parameter that holds the template, by the kind of record that the photo is taken for. */
const TEMPLATE_CODES: Partial<Record<string, string>> = {
  broadcast: 'BROADCAST_WATERMARK_TEMPLATE',
  inspection: 'BROADCAST_WATERMARK_TEMPLATE',
  check: 'BROADCAST_WATERMARK_TEMPLATE',
  rectification: 'BROADCAST_WATERMARK_TEMPLATE',
}

const DEFAULT_STYLE: WatermarkStyle = { position: 'bottom' }
/**
 * In pixels. Narrower photos keep their width, since the limit is only ever an upper bound.
 */
const WIDEST = 1200
/** Safari up to this release runs out of memory on larger canvases. */
const LAST_WEAK_IOS = 17
const WIDEST_ON_WEAK_IOS = 1000

/**
 * `key` chooses the value and `name` is the title shown before it. `optionValue` picks a variant:
 * "short" for the company, "date" for the time, "city" for the location.
 */
interface WatermarkField {
  key: string
  name: string
  enabled: boolean
  optionValue?: string
}

interface WatermarkTemplate {
  fields: WatermarkField[]
  styleConfig?: WatermarkStyle
}

export interface WatermarkContext {
  companyName: string
  companyShortName: string
  logo: string
  photographer: string
  location: string
  taskNodeName: string
}

/**
 * Null means no watermark: the kind has no template, the tenant has none, or the request or the
 * parsing failed. A failure here must not keep the user from adding photos.
 */
async function fetchTemplate(type: string): Promise<WatermarkTemplate | null> {
  const paramCode = TEMPLATE_CODES[type]
  if (!paramCode) return null
  const tenantId = useUserStore().tenantInfo.id ?? ''
  const query = { tenantId, type: 'WATERMARK_TEMPLATE', paramCode, pageSize: 10 }
  try {
    const reply = await apiTenantParamList(query)
    const params = (reply.status && reply.data) || []
    // An exact match of the code wins; without one the first parameter of the reply is used.
    const param = params.find((entry) => entry.paramCode === paramCode) ?? params[0]
    return param ? (JSON.parse(param.paramValue) as WatermarkTemplate | null) : null
  } catch {
    return null
  }
}

/**
 * Answers an empty text instead of rejecting, so a refused or failed location costs only its own
 * line and not the whole watermark.
 */
async function currentAddress() {
  try {
    const { latitude, longitude } = await getCurrentLocation()
    if (!latitude || !longitude) return ''
    const { regeocode } = await reverseGeocode({ latitude, longitude })
    const { province, city, district, streetNumber } = regeocode.addressComponent
    // `join` turns missing parts into empty texts, so an incomplete address never shows
    // "undefined".
    return regeocode.formatted_address || [province, city, district, streetNumber?.street].join('')
  } catch {
    return ''
  }
}

async function gatherContext(taskNodeName: string): Promise<WatermarkContext> {
  const { tenantInfo, userInfo, tenantLogo } = useUserStore()
  const companyName = tenantInfo.corpName || tenantInfo.companyName || tenantInfo.name || envConfig.companyName
  return {
    companyName,
    companyShortName: tenantInfo.corpSimpleName || tenantInfo.shortName || companyName,
    logo: buildOssUrl({ path: tenantLogo }),
    photographer: userInfo?.nickName || userInfo?.userName || '',
    location: await currentAddress(),
    taskNodeName,
  }
}

/**
 * The lazy match stops at the first "市": "浙江省杭州市西湖区" becomes "浙江省杭州市". An address without that
 * character stays whole.
 */
const upToCity = (address: string) => /^.*?市/.exec(address)?.[0] ?? address

/** The lines in the template's order. What is not known is left out. */
function watermarkLines(fields: WatermarkField[], context: WatermarkContext): WatermarkLine[] {
  // The template's keys lead here. A key that is not in this table gives an empty text, and its
  // line is dropped below. The time is that of the drawing, not one read from the photo.
  const values: Partial<Record<string, (option?: string) => string>> = {
    companyName: (option) => (option === 'short' ? context.companyShortName : context.companyName),
    photoTime: (option) => formatDate(Date.now(), option === 'date' ? 'yyyy/MM/dd' : 'yyyy/MM/dd HH:mm'),
    photographer: () => context.photographer,
    constructionContent: () => context.taskNodeName,
    location: (option) => (option === 'city' ? upToCity(context.location) : context.location),
  }
  return fields
    .filter(({ enabled }) => enabled)
    .map(({ key, name, optionValue }) =>
      key === 'companyLogo'
        ? { title: name, text: '', isLogo: !!context.logo }
        : { title: name, text: values[key]?.(optionValue) ?? '' },
    )
    .filter(({ text, isLogo }) => text || isLogo)
}

async function drawWatermark(
  { path, name }: LocalFile,
  lines: WatermarkLine[],
  style: WatermarkStyle,
  logo?: HTMLImageElement,
) {
  const { osName, version } = systemInfo()
  // `parseInt` keeps the main release only, so "17.4" counts as 17 and is still weak, while "18.0"
  // is not.
  const isWeak = osName === 'ios' && parseInt(version) <= LAST_WEAK_IOS
  const source = isWeak ? await compressImage(path, 92).catch(() => path) : path
  const info = await imageInfo(source)
  // A photo of 4000 × 3000 becomes 1200 × 900, or 1000 × 750 on a weak phone. The height follows
  // the width, so the shape stays.
  const width = Math.min(info.width, isWeak ? WIDEST_ON_WEAK_IOS : WIDEST)
  const height = Math.round((width / info.width) * info.height)
  const drawn = await renderToFile({
    name: `${name.replace(/\.\w+$/, '')}.jpg`,
    folder: 'camera',
    width,
    height,
    images: [source],
    draw(context, [photo]) {
      context.drawImage(photo!, 0, 0, width, height)
      // Measuring a text changes the font of the context that is drawn on. The panel's font size
      // must therefore be set again after the layout and before the texts are drawn.
      const useFont = (size: number) => (context.font = `${size}px sans-serif`)
      const textWidth = (text: string, size: number) => {
        useFont(size)
        return context.measureText(text).width
      }
      // A picture without natural dimensions gives 0 / 0, which is NaN, and then counts as square.
      // Without a logo the ratio stays undefined, and the layout writes a placeholder text.
      const ratio = logo && (logo.naturalWidth / logo.naturalHeight || 1)
      const panel = layoutWatermark({ width, height }, lines, style, textWidth, ratio)
      context.fillStyle = panel.background
      context.fillRect(0, panel.top, width, panel.height)
      context.fillStyle = panel.color
      context.textBaseline = 'middle'
      useFont(panel.fontSize)
      for (const { text, x, y, maxWidth } of panel.texts) context.fillText(text, x, y, maxWidth)
      for (const place of panel.logos) context.drawImage(logo!, place.x, place.y, place.width, place.height)
    },
  })
  // Only the compressed copy is given up here. The original is still needed if the drawing failed,
  // so the caller decides about it.
  if (source !== path) releaseLocalFile(source)
  return drawn
}

/**
 * Proof on the photos themselves: who took them, when, where and for which work, as the company's template tells.
 * Answers the redrawn photos in their order, in place of the originals; one that can't be drawn stays as it is.
 */
export async function watermarkPhotos(photos: LocalFile[], type: string, taskNodeName = '') {
  // A photo that is not in its list yet would be missing from a form that is sent meanwhile.
  const template = await withOverlay(() => fetchTemplate(type))
  if (!template?.fields?.some(({ enabled }) => enabled)) return photos
  return withOverlay(async () => {
    const context = await gatherContext(taskNodeName)
    const lines = watermarkLines(template.fields, context)
    if (!lines.length) return photos
    const logo = lines.some(({ isLogo }) => isLogo) ? await loadPicture(context.logo).catch(() => undefined) : undefined
    const drawn: LocalFile[] = []
    // The photos are drawn one after another, so their order is kept and no two drawings run at
    // the same time.
    for (const photo of photos) {
      // A rejected drawing becomes an empty pair, so `copy` is undefined and the original goes on
      // in its place.
      const [, copy] = await drawWatermark(photo, lines, template.styleConfig ?? DEFAULT_STYLE, logo).catch(() => [])
      if (copy) releaseLocalFile(photo.path)
      drawn.push(copy ?? photo)
    }
    return drawn
  }, '水印生成中...')
}
