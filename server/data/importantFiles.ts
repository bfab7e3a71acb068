/*
 * Files one to three papers for about six in ten of the customers that have a project. The author
 * and a date 5 to 60 days back are drawn separately for each paper.
 */
import type { CustomerImportantFile } from '../../src/api/customer.ts'
import { collection } from '../database.ts'
import { customers } from './customers.ts'
import { colleague, staff } from './staff.ts'
import { writtenBy } from './tips.ts'

const PAPERS = [
  ['装修押金收据', '物业押金 2000 元，竣工后凭收据退还。'],
  ['装修许可证', '有效期 6 个月，到期前请到物业续办。'],
  ['业主身份证明', ''],
]

/** Papers about customers that must not get lost. */
export const importantFiles = collection('importantFiles', (db, random): CustomerImportantFile[] =>
  customers(db)
    .filter(({ projectId }) => projectId && random.chance(0.6))
    .flatMap(({ id: customerId }) =>
      random.some(PAPERS, random.whole(1, 3)).map(([name, remark], index) => {
        // About three in ten are filed by the first member of staff, who must exist; the others by
        // a colleague drawn as 'ShoppingGuide'.
        const author = random.chance(0.3) ? staff(db)[0]! : colleague(db, random, 'ShoppingGuide')
        return {
          id: `${customerId}8${index}`,
          customerId,
          fileType: 'CustomerFile' as const,
          remark,
          attachments: [{ name: `${name}.pdf`, suffix: 'pdf', path: 'VELK/files/sample.pdf' }],
          ...writtenBy(author, db.day(-random.whole(5, 60), random.whole(9, 17))),
        }
      }),
    ),
)
