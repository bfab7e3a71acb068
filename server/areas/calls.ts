/*
 * Places calls over lines bound to the signed-in user and lists the records of those calls. A
 * line's registration decides whether a call goes through, and a line waiting for an SMS code is
 * released by the last route. The three calling routes share one handler and differ only in where
 * the called person is looked up.
 */
import type { CallRecord } from '../../src/api/call.ts'
import { callLines } from '../data/callLines.ts'
import { callBy, callRecords } from '../data/callRecords.ts'
import { doorRecords, households } from '../data/canvassing.ts'
import { customers } from '../data/customers.ts'
import { followups, TALK } from '../data/followups.ts'
import { isAbout, leads } from '../data/leads.ts'
import { Refusal, type Call, type Service } from '../service.ts'
import { checkSmsCode } from './smsCodes.ts'

const HOTLINE = '0571-87886000'

const lineOf = ({ db, user }: Pick<Call, 'db' | 'user'>, lineId: string) => {
  // Another user's line is refused in the same way as one that doesn't exist.
  const line = callLines(db).find(({ id, userId }) => id === lineId && userId === user.id)
  if (!line) throw new Refusal('外呼线路不存在')
  return line
}

/** The company's call system: it rings the user and then connects the customer. */
export function callArea(rest: Service) {
  rest.get('/call/org/line/getBindListByUser', ({ db, user }) =>
    callLines(db)
      .filter(({ userId }) => userId === user.id)
      .map(({ id, channelPlatform, caller }) => ({ id, channelPlatform, caller })),
  )

  const onCall = (path: string, ownersOf: (db: Call['db']) => { id: string }[]) =>
    rest.post<{ id: string; bindId: string }>(path, ({ input, db, user }) => {
      const { registration } = lineOf({ db, user }, input.bindId)
      // The message of this refusal is the hotline number itself, and the code tells it apart from
      // the SMS case below.
      if (registration === 'hotline') throw new Refusal(HOTLINE, 20012)
      if (registration === 'sms') {
        // The code has to be entered before the throw, which ends the request. Once checkSmsCode
        // has accepted it and the line is done, the same call passes both tests.
        db.group.smsCodes.set(user.phone, Date.now())
        throw new Refusal('号码未报备，验证码已发送', 30012)
      }
      if (!ownersOf(db).some(({ id }) => id === input.id)) throw new Refusal('号码不存在')
      const call = { id: db.newId(), customerId: input.id, createTime: Date.now() }
      // Newest first, with the same duration and recording for each call.
      callRecords(db).unshift(callBy(user, { ...call, callDuration: 24, ossKey: 'VELK/recordings/call-24.wav' }))
    })
  onCall('/customer/call', customers)
  onCall('/customer/leads/call', leads)
  onCall('/re/call/sendReCustomerCall', households)

  rest.get('/call/record/list', ({ input, db }): CallRecord[] =>
    callRecords(db)
      .filter(isAbout(db, input.customerId))
      .map(({ businessTypeName, createTime, creator, creatorAvatar, callStatus, callDuration, ossKey }) => ({
        ...{ businessTypeName, createTime, creator, creatorAvatar, callStatus, callDuration, ossKey },
      })),
  )

  rest.get('/call/record/info', ({ input, db }) => {
    const isMeant = ({ callRecordId }: { callRecordId?: string }) => callRecordId === input.id
    // The id may come from a follow-up or a door record, so it is refused only if neither list has
    // it.
    if (!followups(db).some(isMeant) && !doorRecords(db).some(isMeant)) throw new Refusal('通话记录不存在')
    return TALK
  })

  rest.post<{ mobileBindId: string; smsCode: string }>('/call/houpu/seat/checkSmsCode', ({ input, db, user }) => {
    const line = lineOf({ db, user }, input.mobileBindId)
    checkSmsCode(db.group, user.phone, input.smsCode)
    line.registration = 'done'
  })
}
