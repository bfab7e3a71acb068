/*
 * Serves a customer's drawings: the list leaves out those marked as deleted, and deleting sets
 * that mark while the record stays stored.
 */
import { drawings } from '../data/drawings.ts'
import { Refusal, type Service } from '../service.ts'

export function drawingArea(rest: Service) {
  rest.get('/customer/draw/list', ({ input, db }) =>
    drawings(db).filter(({ customerId, deleted }) => customerId === input.customerId && !deleted),
  )
  rest.get('/customer/draw/delete', ({ input, db }) => {
    const drawing = drawings(db).find(({ id }) => id === input.id)
    if (!drawing) throw new Refusal('图纸资料不存在或已删除')
    drawing.deleted = true
  })
}
