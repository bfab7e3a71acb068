import type { CustomerMaterialInformation, FiledInformation } from '../../src/api/selection.ts'
import { collection } from '../database.ts'
import { customers, NONE_SELECTED } from './customers.ts'
import { colleague, type Staff } from './staff.ts'

/** What the service notes down of the author. */
export const filedBy = ({ name: creator, avatar, position }: Staff, createTime = Date.now()) => ({
  creator,
  avatar,
  postName: position.name,
  createTime,
})

const PAPERS = [
  { remark: '瓷砖与地板的色号样板，送货前请核对。', pictureList: ['tiles', 'flooring'], customerCanLook: 1 },
  { remark: '主材报价单，含运费与上楼费。', pictureList: [], customerCanLook: 0 },
]

type StoredPaper = CustomerMaterialInformation & FiledInformation

/** Samples and price lists that were filed for what customers select. */
export const selectionPapers = collection('selectionPapers', (db, random): StoredPaper[] =>
  customers(db)
    .filter(({ materialSelectStatus }) => materialSelectStatus !== NONE_SELECTED && random.chance(0.7))
    .flatMap(({ id: customerId }) =>
      random.some(PAPERS, random.whole(1, 2)).map(({ pictureList, ...paper }, index) => ({
        id: `${customerId}6${index}`,
        customerId,
        ...paper,
        pictureList: pictureList.map((name) => ({ name: `${name}.png`, path: `VELK/images/materials/${name}.png` })),
        informationList: pictureList.length
          ? []
          : [{ name: '主材报价单.pdf', suffix: '.pdf', path: 'VELK/files/sample.pdf' }],
        ...filedBy(colleague(db, random, 'Designer'), db.day(-random.whole(2, 30), 11)),
      })),
    ),
)
