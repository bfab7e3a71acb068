/*
 * Seeds the papers filed for customers whose material selection has begun, and shapes the author
 * details that a filed record carries. About seven in ten of those customers get entries drawn
 * from the short list of papers. Each is stored under the customer's id and signed by that
 * customer's designer, at a time derived from the customer's creation.
 */
import type { CustomerMaterialInformation, FiledInformation } from '../../src/api/selection.ts'
import { collection, type Database } from '../database.ts'
import { customers, NONE_SELECTED } from './customers.ts'
import { staff, type Staff } from './staff.ts'
import { laterOn, teamMembers } from './team.ts'

/** What the service notes down of the author. */
export const filedBy = ({ name: creator, avatar, position }: Staff, createTime = Date.now()) => ({
  creator,
  avatar,
  postName: position.name,
  createTime,
})

/**
 * Each customer passed in needs a team member of type DESIGNER whose userId is a staff id. Both
 * lookups are asserted, so a gap in the seeded team throws here or in filedBy.
 */
function designerOf(db: Database, customerId: string) {
  const member = teamMembers(db).find((one) => one.customerId === customerId && one.userType === 'DESIGNER')!
  return staff(db).find(({ id }) => id === member.userId)!
}

/**
 * An empty pictureList decides that a paper gets the PDF price list instead of pictures.
 */
const PAPERS = [
  { remark: '瓷砖与地板的色号样板，送货前请核对。', pictureList: ['tiles', 'flooring'], customerCanLook: 1 },
  { remark: '主材报价单，含运费与上楼费。', pictureList: [], customerCanLook: 0 },
]

type StoredPaper = CustomerMaterialInformation & FiledInformation

/** Samples and price lists that were filed for what customers select. */
export const selectionPapers = collection('selectionPapers', (db, random): StoredPaper[] =>
  customers(db)
    .filter(({ materialSelectStatus }) => materialSelectStatus !== NONE_SELECTED && random.chance(0.7))
    .flatMap(({ id: customerId, createTime }) =>
      random.some(PAPERS, random.whole(1, 2)).map(({ pictureList, ...paper }, index) => ({
        id: `${customerId}6${index}`,
        customerId,
        ...paper,
        pictureList: pictureList.map((name) => ({ name: `${name}.png`, path: `VELK/images/materials/${name}.png` })),
        informationList: pictureList.length
          ? []
          : [{ name: '主材报价单.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }],
        ...filedBy(designerOf(db, customerId), laterOn(db, createTime, random.whole(20, 30))),
      })),
    ),
)
