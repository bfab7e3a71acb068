import type { ProcessInstanceComment } from '@/api/approval'

const isRefused = ({ opinionType }: ProcessInstanceComment) => opinionType?.value === 1

/** Why a document has come back this time, at whichever end the log begins. */
export const latestRefusal = (log: ProcessInstanceComment[]) =>
  log
    .filter(isRefused)
    .toSorted((one, other) => (one.createTime ?? 0) - (other.createTime ?? 0))
    .at(-1)
