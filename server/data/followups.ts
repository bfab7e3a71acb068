/*
 * Makes up the notes of past talks with customers and leads, and serves them by person. The
 * collection prepares a person, a number of talks and the permitted notes, and one shared function
 * spreads the talks backwards in time. Some phone notes also get a recording, whose sound is
 * placed among the group's files. Reading somebody's talks joins those of the customer with those
 * of the lead they were, sorted anew because the two come from separate runs.
 */
import type { CallAnalysis, FollowupRecord } from '../../src/api/customer.ts'
import { collection, type Database } from '../database.ts'
import type { Random } from '../random.ts'
import { customers, firstGuideOf, hasReached } from './customers.ts'
import { isAbout, leads } from './leads.ts'
import { staff, type Staff } from './staff.ts'
import { talkSound } from './talkSound.ts'

const DAY_MS = 86_400_000

const MISSED = '电话未接，晚上再联系。'
/** How one talks with customers, and what is noted afterwards. */
const NOTES: [mode: string, texts: string[]][] = [
  [
    'followup_mode_phone',
    ['客户下周拿到新房钥匙，约好交房后上门量尺。', '问了全屋定制的价格，想先看同户型的案例。', MISSED],
  ],
  [
    'followup_mode_wechat',
    ['发了三套同户型案例和报价单，客户说周末和家人商量。', '客户喜欢奶油风，希望厨房改成开放式。'],
  ],
  [
    'followup_mode_store',
    ['客户和爱人到店看了样板间，对环保板材很满意，预算控制在 20 万以内。', '到店确认平面方案，主卧衣柜要加长。'],
  ],
  ['followup_mode_visit', ['上门量尺，客厅有一面墙要拆，已提醒需物业审批。', '现场确认水电点位，书房多留两个插座。']],
]

/** Leads are called and written to; nobody is visited before their home is measured. */
const [FOR_LEADS, UNTIL_MEASURED] = [2, 3]

const CALL_SECONDS = [24, 41]
/**
 * Every recorded call carries this same analysis, whichever recording is picked.
 */
export const TALK: CallAnalysis = {
  callSummary: '客户的新房下月交付，三室两厅，预算 15 至 20 万。关心工期和环保，同意周六上午到店看样板间。',
  callContent: [
    { role: 'agent', content: '您好，我是栖筑家装的导购，之前您在小区活动留过电话。' },
    { role: 'customer', content: '对，我家房子下个月交付，想先了解一下价格。' },
    { role: 'agent', content: '三室两厅整装一般在 15 到 20 万，工期 90 天左右。' },
    { role: 'customer', content: '材料环保吗？家里有小孩。' },
    { role: 'agent', content: '板材都是 ENF 级，周六上午您方便来店里看看吗？' },
    { role: 'customer', content: '可以，上午十点吧。' },
  ],
}

export function recordedCall(db: Database, random: Random, id: string) {
  const seconds = random.pick(CALL_SECONDS)
  const recordFileOssKey = `VELK/recordings/call-${seconds}.wav`
  const { files } = db.group
  // Recordings are keyed by length alone, so a sound is made once per length and then shared by
  // all calls with that key.
  if (!files.has(recordFileOssKey)) files.set(recordFileOssKey, { type: 'audio/wav', bytes: talkSound(seconds) })
  // The recording of a call that has just ended is still on its way.
  return { callRecordId: `${id}1`, recordFileOssKey: random.chance(0.85) ? recordFileOssKey : '', callRecordJson: TALK }
}

interface Person {
  id: string
  guide: Pick<Staff, 'name'>
  createTime: number
  nextFollowupDt?: number | null
}

/** So many talks between the day when somebody was filed and today, the newest first. */
function history(
  db: Database,
  random: Random,
  { id, guide, createTime, nextFollowupDt }: Person,
  count: number,
  notes = NOTES,
) {
  // The latest moment a talk may have: no later than db.day(0) and at least a day before the next
  // planned one, but never before the person was filed. A null or missing plan sets no limit.
  const last = Math.max(createTime, Math.min(db.day(0), (nextFollowupDt ?? Infinity) - DAY_MS))
  // Nobody is talked to more than once a day.
  const days = (last - createTime) / DAY_MS
  // Somebody filed half a day before gets floor 0, then ceil 1, so one talk is possible. With no
  // time in between both are 0 and the list stays empty.
  const talks = Math.min(count, Math.floor(days) || Math.ceil(days))
  // Over 30 days, 5 talks are 6 days apart. Over 60 days, 3 talks would be 20 apart, but the cap
  // of 12 keeps them towards the recent end.
  const step = Math.min(12 * DAY_MS, (last - createTime) / talks)
  return Array.from({ length: talks }, (_, index): FollowupRecord => {
    const [followupMode, texts] = random.pick(notes)
    // Each talk aims at the middle of its step: with 6 days, 3, 9 and 15 days before the last
    // moment. The clamp keeps the moment within the span whatever atWork returns.
    const time = Math.max(createTime, Math.min(last, random.atWork(last - (index + 0.5) * step)))
    const record = random.pick(texts)
    // A missed call has no conversation, so it must not get a recording.
    const isCall = followupMode === 'followup_mode_phone' && record !== MISSED && random.chance(0.6)
    const pictures = random.some(['home-1', 'home-2', 'home-3', 'home-5'], random.pick([0, 0, 1, 3]))
    // The newest talk keeps the person's own plan. Older ones point to 10:00 on a day one step
    // later, at least 24 hours being added first.
    return {
      customerId: id,
      followupMode,
      nextFollowupDt: index ? new Date(time + Math.max(step, DAY_MS)).setHours(10, 0, 0, 0) : nextFollowupDt,
      record,
      attachmentList: pictures.map((name) => ({
        name: `${name}.png`,
        suffix: '.png',
        path: `VELK/images/homes/${name}.png`,
      })),
      creator: guide.name,
      createTime: time,
      ...(isCall && recordedCall(db, random, `${id}${index}`)),
    }
  })
}

/** What the staff noted about their customers and leads, the newest of each first. */
export const followups = collection('followups', (db, random) => [
  ...customers(db).flatMap((customer, index) => {
    // Undefined means no talks at all, whereas null passes and gives talks without a next date.
    if (customer.nextFollowupDt === undefined) return []
    const notes = hasReached(customer, 'n_chutu') ? NOTES : NOTES.slice(0, UNTIL_MEASURED)
    const person = { ...customer, guide: firstGuideOf(db, customer) }
    // Customers at index 1, 9, 17 and so on ask for 14 talks, beyond the usual five at most; a
    // short history still yields fewer.
    return history(db, random, person, index % 8 === 1 ? 14 : random.whole(1, 5), notes)
  }),
  ...leads(db).flatMap((lead, index) => {
    const guide = staff(db).find(({ id }) => id === lead.salesmanId)!
    // history takes this day off again, so talks with a lead end no later than its last activity.
    const nextFollowupDt = lead.activeTime + DAY_MS
    return history(
      db,
      random,
      { ...lead, guide, nextFollowupDt },
      index % 8 === 1 ? 9 : random.whole(0, 3),
      NOTES.slice(0, FOR_LEADS),
    )
  }),
])

/** What was noted about somebody, the newest first. */
export const talksWith = (db: Database, id?: string) =>
  followups(db)
    .filter(isAbout(db, id))
    .toSorted((one, other) => other.createTime - one.createTime)
