/*
 * Turns the packages of a customer's final quotation into groups of lines for display. Two
 * requests follow each other, since the second needs the id that the first one finds. Each space
 * of a package becomes a group, numbered anew from 1 within its package, and work whose quantity
 * is zero, empty or no number gets a warning.
 */
import { apiQuotationSchemeGetFinalScheme, apiQuotationSchemeInfo } from '@/api/quotation'
import { dataOf } from '@/core/reply'
import type { MaterialGroup } from './materialLines'

/** The work that the packages of a customer's final quotation hold, room by room, as `material-lines` draws it. */
export async function loadPackageWork(customerId: string): Promise<MaterialGroup[]> {
  // Without a final quotation the second request is skipped and the result is an empty list.
  const final = await dataOf(apiQuotationSchemeGetFinalScheme({ customerId }))
  const scheme = final && (await dataOf(apiQuotationSchemeInfo({ id: final.id, type: 'combo' })))
  return Object.entries(scheme?.comboWorkMap ?? {}).flatMap(([packageName, spaces]) =>
    spaces.map(({ spaceName = '', workList = [] }, index) => ({
      name: `${packageName}：${index + 1}、${spaceName}`,
      lines: workList.map(({ id, workName, qty, unit, unitPrice }) => ({
        id,
        name: workName,
        warning: Number(qty) ? undefined : '工程量为0',
        rows: [
          { label: '工程量', value: `${qty ?? 0}${unit ?? ''}` },
          { label: '销售价（元）', value: unitPrice },
        ],
      })),
    })),
  )
}
