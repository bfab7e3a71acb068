import { useOnDemand } from '@/composables/page/useOnDemand'
import type ClockInSheet from './index.vue'

/** The sheet for whoever offers to clock in: its code is fetched with the first tap. */
export function useClockInSheet() {
  const sheet = useOnDemand<InstanceType<typeof ClockInSheet>>(() => import('./index.vue'))
  return { sheet, clockIn: async (projectId: string) => (await sheet.ready())?.open(projectId) }
}
