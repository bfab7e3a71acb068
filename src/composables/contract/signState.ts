import type { CustomerContract } from '@/api/contract'
import type { Tone } from '@/core/kit'

type Signed = Pick<CustomerContract, 'signStatus' | 'draft'>

const TONES: Partial<Record<string, Tone>> = { signed: 'brand', cancelled: 'quiet' }

export const signTone = ({ signStatus = '' }: Signed) => TONES[signStatus] ?? 'warning'

/** Not yet handed to the customer. */
export const isUnsent = ({ signStatus, draft }: Signed) => !signStatus && Number(draft) === 1

/** The customer has not signed yet; whoever has just been asked may have no state at all. */
export const isUnsigned = ({ signStatus }: Signed) => !signStatus || signStatus === 'wait_customer'

export const isSigned = ({ signStatus }: Signed) => signStatus === 'signed'
