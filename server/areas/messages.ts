/*
 * Lists a user's messages, marks them as read and acknowledges the calls that register phones.
 * Each route that touches messages compares userId with the calling user, so ids of other people's
 * messages have no effect.
 */
import { messages } from '../data/messages.ts'
import { mentions, passes } from '../filters.ts'
import { pageOf, type Service } from '../service.ts'

interface MessageQuery {
  pageNo: number
  pageSize: number
  msgStatus?: string
  title?: string
}

/** The message centre and the registration of phones for pushed messages. */
export function messageArea(rest: Service) {
  rest.post<MessageQuery>('/common/messagePageByCriteria', ({ input, db, user }) => {
    const found = messages(db).filter(
      (message) =>
        message.userId === user.id &&
        passes(message.msgStatus, input.msgStatus) &&
        mentions([message.title, message.msgTypeName], input.title),
    )
    // Newest first. filter has made a new array, so sorting it doesn't disturb the stored order.
    found.sort((one, other) => other.createDt - one.createDt)
    return pageOf(found, input)
  })
  rest.post<{ messageIds: string[] }>('/common/message/read', ({ input, db, user }) => {
    for (const message of messages(db)) {
      // Marking changes the stored message itself, and ids that match nothing are passed over
      // silently.
      if (message.userId === user.id && input.messageIds.includes(message.id)) message.msgStatus = 'READ'
    }
  })
  rest.get('/common/message/readAll', ({ db, user }) => {
    for (const message of messages(db)) if (message.userId === user.id) message.msgStatus = 'READ'
  })

  // Nothing is stored about the phone; the answer is null.
  const accept = () => null
  rest.post('/proxy/msgcenter/app/register/online', accept)
  rest.put('/proxy/msgcenter/app/register/heartbeat', accept)
  rest.post('/proxy/msgcenter/app/register/offline', accept)
}
