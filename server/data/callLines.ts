import { collection } from '../database.ts'
import { staff } from './staff.ts'

/** Who wins customers calls through the company's call system, the others from their own phones. */
const CALLERS = ['SystemAdministrator', 'StoreManager', 'ShoppingGuide']

/** The system connects only numbers that are registered with it: by a call to its hotline or by an SMS code. */
type Registration = 'done' | 'sms' | 'hotline'
const registrationOf = (phone: string): Registration =>
  phone === '13800000003' ? 'sms' : phone === '13800000004' ? 'hotline' : 'done'

export const callLines = collection('call lines', (db) =>
  staff(db)
    .filter(({ position }) => CALLERS.includes(position.type))
    .flatMap(({ id, phone }, index) => [
      {
        id: `${db.company.id}6${index}1`,
        userId: id,
        channelPlatform: 'HOUPU',
        caller: `0571-8788${String(6000 + index)}`,
        registration: registrationOf(phone),
      },
      {
        id: `${db.company.id}6${index}2`,
        userId: id,
        channelPlatform: 'MOBILE',
        caller: phone,
        registration: 'done' as Registration,
      },
    ]),
)
