/*
 * Offers the label types to choose from and keeps the labels given to each record. Relations are
 * stored as one list per businessId, which saving replaces and deleting filters.
 */
import type { LabelEntry } from '../../src/api/label.ts'
import { labelRelations, labelTypes } from '../data/labels.ts'
import { mentions } from '../filters.ts'
import type { Service } from '../service.ts'

export function labelArea(rest: Service) {
  rest.get('/label/labelTypeList', ({ input }) =>
    labelTypes
      .filter(({ name }) => mentions([name], input.name))
      .map(({ labelValueList = [], ...type }) => {
        // Narrows the values on a copy; a type left without values is dropped by the next filter.
        return { ...type, labelValueList: labelValueList.filter(({ name }) => mentions([name], input.valueName)) }
      })
      .filter(({ labelValueList }) => labelValueList.length),
  )
  rest.get('/label/relation/list', ({ input, db }) => labelRelations(db).get(input.businessId ?? '') ?? [])
  rest.post<{ businessId: string; labelList: LabelEntry[] }>('/label/relation/save', ({ input, db }) => {
    // Every saved label gets a new id, so ids from an earlier save no longer match.
    const labels = input.labelList.map(({ labelTypeId, labelType, labelValueId, labelValue }) => {
      return { id: db.newId(), labelTypeId, labelType, labelValueId, labelValue }
    })
    labelRelations(db).set(input.businessId, labels)
  })
  rest.post<{ id: string }>('/label/relation/delete', ({ input, db }) => {
    // Only the label's own id is sent, so all records are searched. Setting a key that exists
    // doesn't lengthen the loop.
    for (const [record, labels] of labelRelations(db)) {
      labelRelations(db).set(
        record,
        labels.filter(({ id }) => id !== input.id),
      )
    }
  })
}
