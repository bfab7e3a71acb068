/*
 * Stores the pictures that introduce a building site and lists the people who signed up.
 * Introductions are kept by project id and replaced as a whole on saving. Registrations are
 * searched, paged and only then given a masked phone number.
 */
import type { IntroductionFile, RegistrationQuery } from '../../src/api/introduction.ts'
import { introductions } from '../data/introductions.ts'
import { projects } from '../data/customers.ts'
import { registrations } from '../data/registrations.ts'
import { mentions, passes } from '../filters.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { maskPhone } from './customers.ts'

/** How building sites are shown to people who may become customers, and who of them has signed up. */
export function introductionArea(rest: Service) {
  rest.get('/projectInfo/getByProjectIdAndBusinessType', ({ input, db }) => introductions(db).get(input.projectId!))
  rest.post<{ projectId: string; attachmentList: IntroductionFile[] }>('/projectInfo/saveDiagram', ({ input, db }) => {
    const { projectId, attachmentList } = input
    // Checked before writing, so no introduction is stored under an id without a project.
    if (!projects(db).some(({ id }) => id === projectId)) throw new Refusal('工地不存在')
    introductions(db).set(projectId, attachmentList)
  })

  rest.post<RegistrationQuery & { pageNo: number }>('/proxy/personalcenter/registration/page', ({ input, db }) => {
    // The search runs on the stored number, so a keyword can match digits that the mask hides
    // later.
    const found = registrations(db).filter(
      ({ customerName, customerTel, verificationStatus, sharerId }) =>
        mentions([customerName, customerTel], input.keyword) &&
        passes(verificationStatus, input.verificationStatus) &&
        passes(sharerId, input.sharerId),
    )
    // Pages before reshaping, so only the shown records are mapped; each carries the number both
    // masked and in full.
    const { records, total } = pageOf(found, input)
    return {
      total,
      records: records.map(({ customerTel, ...registration }) => ({
        ...registration,
        customerTel: maskPhone(customerTel),
        customerTelNoEncryption: customerTel,
      })),
    }
  })
  rest.get('/proxy/personalcenter/registration/getById', ({ input, db }) =>
    findIn(registrations(db), input.id, '报名信息不存在'),
  )
}
