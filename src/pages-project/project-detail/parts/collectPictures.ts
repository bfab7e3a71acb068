import { apiBroadcastPage } from '@/api/siteRecord'
import { SITE_PICTURE } from '@/composables/site/siteShare'
import { envConfig } from '@/core/config'
import { isImageUrl } from '@/core/oss'
import type { ApiResponse } from '@/core/rest'

const MOST_PICTURES = 9

const addressOf = (path: string) => `${envConfig.ossProUrl}/${path}`

/** Addresses of the latest pictures in a site's broadcasts; one that stands for any site when there are none. */
export async function collectPictures(projectId: string): Promise<ApiResponse<string[]>> {
  const found = new Set<string>()
  let read = 0
  let total = 1
  for (let pageNo = 1; read < total && found.size < MOST_PICTURES; pageNo++) {
    const reply = await apiBroadcastPage({ projectId, pageNo, pageSize: 20 }).catch(() => null)
    if (!reply?.status) {
      // What has been found before is worth showing.
      if (pageNo === 1) return { status: false }
      break
    }
    const records = reply.data?.records ?? []
    read += records.length
    total = records.length ? (reply.data?.total ?? 0) : 0
    for (const { path } of records.flatMap(({ attachmentList }) => attachmentList ?? [])) {
      if (isImageUrl(path)) found.add(addressOf(path))
    }
  }
  const pictures = [...found].slice(0, MOST_PICTURES)
  return { status: true, data: pictures.length ? pictures : [SITE_PICTURE] }
}
