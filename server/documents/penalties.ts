/*
 * Seeds, checks and shows the penalties given to workers on sites. Seeded and submitted penalties
 * carry the same form fields, so one show function serves both.
 */
import type { PenaltyForm } from '../../src/api/siteRecord.ts'
import { check, isAmount } from '../checks.ts'
import { materialCategories } from '../data/materialCategories.ts'
import { teamMembers } from '../data/team.ts'
import { collection } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import type { Service } from '../service.ts'
import { occasions, photos, write } from './seed.ts'

const OFFENCES = ['现场吸烟，违反安全规定。', '未戴安全帽进入工地。', '收工未清扫现场，材料堆放混乱。']

export const penalties = collection('penalties', (db, random): (StoredDocument & PenaltyForm)[] =>
  write(db, random, {
    occasions: occasions(db, random, '69', () => (random.chance(0.3) ? 1 : 0), 3),
    fields: ({ site, task }) => {
      // Receivers are drawn from the workers of the penalty's own site, so the team is narrowed
      // down before one is picked.
      const workers = teamMembers(db).filter(
        ({ projectId, userType }) => projectId === site.id && userType === 'WORKER',
      )
      return {
        nodeMaterial: random.pick(materialCategories.assistCategory!).id,
        price: String(random.whole(1, 10) * 50),
        content: random.pick(OFFENCES),
        attachments: photos(task, random.whole(0, 2)),
        receiverList: random
          .some(workers, 1)
          .map(({ userId, userName }) => ({ receiverId: userId, receiverName: userName })),
      }
    },
  }),
)

export function penaltyArea(rest: Service) {
  serveDocuments(rest, {
    records: penalties,
    paths: { page: '/violationTicket/selectInfoPage', save: ['/violationTicket/save'] },
    // An empty receiverList has length 0 and fails its check just as a missing one does. Naming
    // the fields keeps whatever else the input holds out of the record.
    toRecord({ nodeMaterial, price, content, attachments, receiverList }: PenaltyForm) {
      check([
        [nodeMaterial, '请选择罚单节点'],
        [isAmount(price), '请输入正确的罚单金额'],
        [receiverList?.length, '请选择罚单对象'],
      ])
      return { nodeMaterial, price, content, attachments, receiverList }
    },
    // Just the category's id is stored. Its name is looked up at each showing and is undefined if
    // no auxiliary category has that id.
    show: (ticket) => ({
      ...ticket,
      taskName: materialCategories.assistCategory!.find(({ id }) => id === ticket.nodeMaterial)?.name,
    }),
  })
}
