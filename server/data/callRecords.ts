/*
 * Derives calls from the follow-ups that name a call record, reusing its id so that both point to
 * the same call. The order within a customer is that of the follow-ups.
 */
import type { CallRecord } from '../../src/api/call.ts'
import { collection } from '../database.ts'
import { followups } from './followups.ts'
import { staff, type Staff } from './staff.ts'

const HOUR_MS = 3_600_000

interface StoredCall extends CallRecord {
  id: string
  customerId: string
  creatorId: string
}

export const callBy = (
  { id: creatorId, name, avatar }: Staff,
  call: Pick<StoredCall, 'id' | 'customerId' | 'createTime' | 'callDuration' | 'ossKey'>,
): StoredCall => ({
  businessTypeName: '客户外呼',
  creatorId,
  creator: name,
  creatorAvatar: avatar,
  callStatus: call.callDuration ? 1 : 0,
  ...call,
})

/** The calls through the company's call system, the latest of each customer first; some had to be tried twice. */
export const callRecords = collection('call records', (db, random) =>
  followups(db).flatMap(({ callRecordId, recordFileOssKey: ossKey = '', customerId, creator, createTime }) => {
    const caller = staff(db).find(({ name }) => name === creator)
    if (!callRecordId || !caller) return []
    // A recording's name holds the seconds between a hyphen and a dot: `a-35.mp3` gives 35.
    // Otherwise the length is random.
    const callDuration = Number(/-(\d+)\./.exec(ossKey)?.[1] ?? random.whole(8, 60))
    const answered = callBy(caller, { id: callRecordId, customerId, createTime, callDuration, ossKey })
    // The duration of 0 makes `callBy` set status 0. Being an hour older, it comes after the
    // answered call.
    const missed = { id: `${callRecordId}0`, customerId, createTime: createTime - HOUR_MS, callDuration: 0, ossKey: '' }
    return random.chance(0.4) ? [answered, callBy(caller, missed)] : [answered]
  }),
)
