import { watch } from 'vue'
import type { ApiResponse } from '@/core/rest'
import { useLoad, type Loaded } from './useLoad'

const nothing = { status: true as const, data: undefined }

interface AnswerOptions<Question> {
  /**
   * What the answer is about. It stands until there is another as long as the questions are about the same: a site's
   * costs while an amount is typed, say, but not once other work is chosen. Left out, each question is about its own.
   */
  about?: (question: Question) => unknown
}

/**
 * What the server says to a question that changes with what the user fills in: the answer to the latest one counts,
 * and there is none without a question.
 */
export function useAnswer<Question, Answer>(
  question: () => Question | null | false | undefined | '',
  ask: (question: Question) => Promise<ApiResponse<Answer>>,
  { about = (question) => question }: AnswerOptions<Question> = {},
): Loaded<Answer | undefined> {
  const answer = useLoad<Answer | undefined>(async () => {
    const asked = question()
    return asked ? ask(asked) : nothing
  })
  const subjectOf = () => {
    const asked = question()
    return asked ? JSON.stringify(about(asked)) : undefined
  }
  let subject = subjectOf()
  watch(
    () => JSON.stringify(question()),
    () => {
      const before = subject
      subject = subjectOf()
      if (subject !== before) answer.data = undefined
      void answer.load()
    },
  )
  return answer
}
