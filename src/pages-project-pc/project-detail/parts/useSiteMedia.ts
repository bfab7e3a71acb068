/*
 * Fetches drawings, acceptances, inspections and the latest snapshot at the same time and hands
 * them to siteSlides as one useLoad result.
 */
import { apiCustomerDrawList } from '@/api/customer'
import { apiCheckPage, apiInspectionSelectInfoPage } from '@/api/siteRecord'
import { latestSnapshot } from '@/composables/camera/snapshots'
import { useLoad } from '@/composables/page/useLoad'
import { asList, dataOf } from '@/core/reply'
import { siteSlides } from './siteSlides'

/** What there is to see of a site; whatever can't be had is left out. A customer without one has drawings only. */
export function useSiteMedia(projectId: string, customerId: string) {
  // Shared by both record queries, which ask for the first page of 20 and no further.
  const page = { projectId, pageNo: 1, pageSize: 20, allPic: true } as const
  // Takes a function, not a promise, so that no request starts when the project id is empty.
  const ofSite = async <T>(ask: () => Promise<T>) => (projectId ? ask() : undefined)

  return useLoad(async () => {
    const [drawings, acceptances, inspections, latest] = await Promise.all([
      customerId ? dataOf(apiCustomerDrawList({ customerId })) : undefined,
      ofSite(() => dataOf(apiCheckPage({ ...page, visible: 1 }))),
      ofSite(() => dataOf(apiInspectionSelectInfoPage({ ...page, customerCanLook: true }))),
      ofSite(() => latestSnapshot(projectId)),
    ])
    const slides = siteSlides({
      drawings: asList(drawings),
      acceptances: asList(acceptances?.records),
      inspections: asList(inspections?.records),
      latest,
    })
    // Reports success even when the list of slides is empty.
    return { status: true, data: slides }
  })
}
