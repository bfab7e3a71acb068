/*
 * Gathers the pictures, videos and panoramas of a site from four sources into one sorted list of
 * slides. Each source is filtered first and then mapped to the common SiteSlide shape, where an
 * entry with nothing to show yields an empty list that flatMap removes. The closing sort relies on
 * the key order of SITE_MEDIA.
 */
import type { CustomerDrawing } from '@/api/customer'
import type { AcceptanceRecord, InspectionRecord } from '@/api/siteRecord'
import { PANORAMA_COVERS, panoramaCover, SITE_PHOTOS } from '@/composables/site/sitePictures'
import { fileAddress, videoPoster } from '@/composables/upload/openFile'
import { isImageUrl, isVideoUrl } from '@/core/oss'

/** What there is to see of a site, in the order in which it is shown. */
export const SITE_MEDIA = { timeMachine: '时光机', video: '视频', panorama: '720', image: '图片' }

export interface SiteSlide {
  kind: keyof typeof SITE_MEDIA
  cover: string
  /** The video's object key, or the panorama's link. */
  source?: string
  /**
   * Orders slides within a kind; a missing time counts as 0 and so comes last.
   */
  createTime: number
}

interface Sources {
  drawings: CustomerDrawing[]
  acceptances: AcceptanceRecord[]
  inspections: InspectionRecord[]
  /** The latest picture of the site's time machine. */
  latest?: string
}

const panorama = (cover: string, source: string, createTime = 0): SiteSlide => ({
  kind: 'panorama',
  cover,
  source,
  createTime,
})

/**
 * A type without an entry in PANORAMA_COVERS drops the whole drawing, its plain images included.
 */
function slidesOf({ type, createTime = 0, fullImageUrl, imageAttachmentList = [] }: CustomerDrawing): SiteSlide[] {
  const cover = PANORAMA_COVERS[type]
  if (!cover) return []
  const files = imageAttachmentList.flatMap(({ path }): SiteSlide[] => {
    if (isImageUrl(path)) return [{ kind: 'image', cover: fileAddress({ path }), createTime }]
    // Videos count for site photos alone; other files that are no images are left out.
    const isShown = type === SITE_PHOTOS && isVideoUrl(path)
    return isShown ? [{ kind: 'video', cover: videoPoster({ path }), source: path, createTime }] : []
  })
  return fullImageUrl ? [...files, panorama(cover, fullImageUrl, createTime)] : files
}

const isKept = ({ deleted }: { deleted?: boolean }) => !deleted

/** Kind by kind, the newest first. */
export function siteSlides({ drawings, acceptances, inspections, latest }: Sources) {
  // The time machine gives at most one slide, so its time of 0 has nothing to compete with.
  const slides: SiteSlide[] = [
    ...(latest ? [{ kind: 'timeMachine' as const, cover: fileAddress({ path: latest }), createTime: 0 }] : []),
    ...drawings.filter((drawing) => isKept(drawing) && drawing.isCustomerView).flatMap(slidesOf),
    ...acceptances
      .filter(isKept)
      .flatMap(({ allPic, createTime }) => (allPic ? panorama(panoramaCover('acceptance'), allPic, createTime) : [])),
    ...inspections
      .filter(isKept)
      .flatMap((record) =>
        record.panorama ? panorama(panoramaCover('inspection'), record.panorama, record.createTime) : [],
      ),
  ]
  const kinds = Object.keys(SITE_MEDIA)
  // Kind decides first: a video (1) against an image (3) gives -2 and leads. Equal kinds give 0,
  // so times decide: 9 against 1 gives -8, the newer first.
  return slides.sort(
    (one, other) => kinds.indexOf(one.kind) - kinds.indexOf(other.kind) || other.createTime - one.createTime,
  )
}
