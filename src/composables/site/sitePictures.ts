import type { CustomerDrawing } from '@/api/customer'
import { envConfig } from '@/core/config'
import { isImageUrl } from '@/core/oss'

const picture = (path: string) => `${envConfig.ossCdnProUrl}/VELK/images/${path}.jpg`

export const EFFECT_PICTURES = 'xiaoguotu'
export const SITE_PHOTOS = 'zhuangxiushipai'

/** A panorama has no picture of its own: one stands for all that belong to records of a kind. */
export const panoramaCover = (kind: 'customer' | 'decoration' | 'acceptance' | 'inspection') =>
  picture(`project/${kind}_draw_720_cover`)

/** The drawings that may have a panorama, with its picture. What shows a site best comes first. */
export const PANORAMA_COVERS: Record<string, string> = {
  [EFFECT_PICTURES]: panoramaCover('customer'),
  [SITE_PHOTOS]: panoramaCover('decoration'),
}
const NO_COVER = picture('live/default-image-app')

/** Not every drawing is for the customers' eyes. */
const publicOf = (drawings: CustomerDrawing[] = []) =>
  drawings.filter(({ deleted, isCustomerView }) => !deleted && isCustomerView)

export const hasPanorama = (drawings?: CustomerDrawing[]) => publicOf(drawings).some(({ fullImageUrl }) => fullImageUrl)

/** The picture of a site in lists, taken from the drawings of its customer. */
export function coverOf(drawings?: CustomerDrawing[]) {
  for (const [type, panorama] of Object.entries(PANORAMA_COVERS)) {
    const found = publicOf(drawings).filter((drawing) => drawing.type === type)
    const path = found[0]?.imageAttachmentList?.find((file) => isImageUrl(file.path))?.path
    if (path) return path
    if (hasPanorama(found)) return panorama
  }
  return NO_COVER
}
