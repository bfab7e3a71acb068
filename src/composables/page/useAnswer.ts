import { watch } from 'vue'
import type { ApiResponse } from '@/core/rest'
import { useLoad, type Loaded } from './useLoad'

const nothing = { status: true as const, data: undefined }

/**
 * What the server says to a question that changes with what the user fills in: the answer to the latest one counts,
 * and there is none without a question. With `keeps` an answer stands until there is another.
 */
export function useAnswer<Question, Answer>(
  question: () => Question | null | false | undefined | '',
  ask: (question: Question) => Promise<ApiResponse<Answer>>,
  { keeps = false } = {},
): Loaded<Answer | undefined> {
  const answer = useLoad<Answer | undefined>(async () => {
    const asked = question()
    return asked ? ask(asked) : nothing
  })
  watch(
    () => JSON.stringify(question()),
    () => {
      if (!keeps) answer.data = undefined
      void answer.load()
    },
  )
  return answer
}
