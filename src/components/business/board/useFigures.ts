import { watch } from 'vue'
import type { StatisticsParams } from '@/api/board'
import { useFresh } from '@/composables/page/useFresh'
import { useLoad } from '@/composables/page/useLoad'
import type { ApiResponse } from '@/core/rest'

/** Figures of a board: counted anew for other parameters, and whenever the user comes back to the page. */
export function useFigures<T>(fetch: () => Promise<ApiResponse<T>>, params: () => unknown) {
  const figures = useLoad(fetch)
  watch(params, figures.load, { deep: true })
  useFresh(figures)
  return figures
}

/** For operations that take the parameters as they are. */
export const useStatistics = <T>(
  operation: (params: StatisticsParams) => Promise<ApiResponse<T>>,
  params: () => StatisticsParams,
) => useFigures(() => operation(params()), params)
