import type { CustomerDrawing } from '@/api/customer'
import { envConfig } from '@/core/config'
import { isImageUrl } from '@/core/oss'

const picture = (path: string) => `${envConfig.ossCdnProUrl}/VELK/images/${path}.jpg`

/** What shows a site best comes first. Where there is a panorama alone, a picture stands for it. */
const SOURCES = [
  { type: 'xiaoguotu', panorama: picture('project/customer_draw_720_cover') },
  { type: 'zhuangxiushipai', panorama: picture('project/decoration_draw_720_cover') },
]
const NO_COVER = picture('live/default-image-app')

/** Not every drawing is for the customers' eyes. */
const publicOf = (drawings: CustomerDrawing[] = []) =>
  drawings.filter(({ deleted, isCustomerView }) => !deleted && isCustomerView)

export const hasPanorama = (drawings?: CustomerDrawing[]) => publicOf(drawings).some(({ fullImageUrl }) => fullImageUrl)

/** The picture of a site in lists, taken from the drawings of its customer. */
export function coverOf(drawings?: CustomerDrawing[]) {
  for (const { type, panorama } of SOURCES) {
    const found = publicOf(drawings).filter((drawing) => drawing.type === type)
    const path = found[0]?.imageAttachmentList?.find((file) => isImageUrl(file.path))?.path
    if (path) return path
    if (hasPanorama(found)) return panorama
  }
  return NO_COVER
}
