import { ref } from 'vue'
import { apiDeviceCameraLivePlayback, type RecordedSpan } from '@/api/cameraLive'
import { usePagedList } from '@/composables/lists/usePagedList'
import { endOfDay } from '@/core/date'

/** As many as the server answers at once: there may be more only after so many. */
const MOST_SPANS = 64

/** What a camera has recorded on a day since it watches the site. */
export function useRecordings(deviceId: string, bindTime: number) {
  /** Its first moment; 0 before one is chosen. */
  const day = ref(0)

  const spans = usePagedList<RecordedSpan>({
    pageSize: MOST_SPANS,
    async fetch({ pageNo }) {
      const from = pageNo === 1 ? day.value : lastEnd()
      const startTime = Math.max(from, bindTime)
      const endTime = endOfDay(day.value)
      // The last span may reach into the next day.
      if (startTime > endTime) return { status: true }
      const reply = await apiDeviceCameraLivePlayback({ deviceId, startTime, endTime })
      return reply.status ? { ...reply, data: { records: reply.data?.times } } : reply
    },
  })
  const lastEnd = () => spans.rows.at(-1)?.end ?? day.value

  async function choose(chosen: number) {
    day.value = chosen
    await spans.reload()
  }

  return { day, spans, choose }
}
