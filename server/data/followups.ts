import type { FollowupRecord } from '../../src/api/customer.ts'
import { collection } from '../database.ts'

/** What the staff noted about their customers and leads, the newest first. */
export const followups = collection('followups', (): FollowupRecord[] => [])
