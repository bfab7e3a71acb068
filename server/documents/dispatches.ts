/*
 * Handles the dispatch of designers to a customer, from the request to the approved team. A new
 * request comes in through the review route, which checks the customer and hands over to the
 * shared save; toRecord then refuses a second dispatch under approval and settles who is sent.
 * Once it passes, the designers join the team and the customer moves on to the next stage. The
 * stored dispatches are seeded from customers who are at one of these two stages.
 */
import type { ProcessStartInfo } from '../../src/api/approval.ts'
import type { MeasureDispatchCommand, ProjectMemberReview } from '../../src/api/project.ts'
import { processDefinitions } from '../data/auditTypes.ts'
import { customers, isLost, moveOn, refuseLost } from '../data/customers.ts'
import { colleague } from '../data/staff.ts'
import { joinTeam, teamMembers } from '../data/team.ts'
import { collection } from '../database.ts'
import { serveDocuments, type StoredDocument } from '../documents.ts'
import { Refusal, type Service } from '../service.ts'
import { write } from './seed.ts'

const HOUR_MS = 3_600_000

interface StoredDispatch extends StoredDocument, Pick<ProjectMemberReview, 'detailsList'> {
  piTape: boolean
}

interface DispatchForm extends Pick<StoredDispatch, 'customerId' | 'detailsList'> {
  /** Whom its approver sends. */
  designerList?: StoredDispatch['detailsList']
}

const dispatches = collection('dispatches', (db, random): StoredDispatch[] => {
  // Without a process definition nothing could be waiting for approval, so no waiting dispatch is
  // seeded.
  const isApproved = processDefinitions(db, 'PROJECT_MEMBER_REVIEW').length > 0
  const isWaiting = (serviceNode: string) => serviceNode === 'n_weipaichi'
  const measured = customers(db).filter((customer, index) => {
    const { serviceNode } = customer
    // Of the customers still waiting, those at odd places in the whole list get a dispatch, unless
    // they are lost. Those already at the later stage each get a passed one.
    return isWaiting(serviceNode) ? isApproved && index % 2 && !isLost(customer) : serviceNode === 'n_liangchi'
  })
  return write(db, random, {
    auditType: 'PROJECT_MEMBER_REVIEW',
    author: 'SALES_PERSON',
    occasions: measured.map(({ id: customerId, serviceNode, createTime }) => ({
      id: `${customerId}4`,
      site: { id: '', customerId },
      serviceNode,
      at: Math.min(createTime + HOUR_MS, Date.now()),
      later: 0,
    })),
    // A designer who is already in the customer's team is preferred, so that the dispatch agrees
    // with the team; otherwise the drawn colleague is named.
    fields({ id, site, serviceNode }) {
      const known = teamMembers(db).find(
        ({ customerId, userType }) => customerId === site.customerId && userType === 'DESIGNER',
      )
      const { id: userId, name: userName, position } = colleague(db, random, 'Designer')
      const designer = known ?? { userId, userName, postId: position.id }
      return {
        piTape: true,
        detailsList: [{ id: `${id}1`, userId: designer.userId, userName: designer.userName, postId: designer.postId }],
        auditStatus: isWaiting(serviceNode) ? ('auditing' as const) : ('pass' as const),
      }
    },
  })
})

interface NewDispatch {
  cmd: MeasureDispatchCommand
  processStartInfo: ProcessStartInfo | null
}

export function dispatchArea(rest: Service) {
  const { save } = serveDocuments(rest, {
    auditType: 'PROJECT_MEMBER_REVIEW',
    records: dispatches,
    isCorrected: true,
    isSavedByApprovers: true,
    paths: { detail: 'GET /project/member/review/info', save: ['/project/member/review/update'] },
    toRecord(form: DispatchForm, { db, known }) {
      const { detailsList, designerList = detailsList } = form
      const { customerId } = known ?? form
      // The dispatch being corrected is itself under approval, so it must not count as a rival.
      const isUnderway = dispatches(db).some(
        (other) => other !== known && other.customerId === customerId && other.auditStatus === 'auditing',
      )
      if (isUnderway) throw new Refusal('该客户的派尺正在审核中，请勿重复提交')
      // Whoever starts it may leave them to its approver.
      if (designerList !== detailsList && !designerList?.length) throw new Refusal('请选择设计师')
      // Entries that come without an id get a new one; known entries keep theirs.
      return {
        piTape: true,
        detailsList: designerList?.map((designer) => ({ ...designer, id: designer.id ?? db.newId() })),
      }
    },
    onPass({ customerId = '', projectId = '', detailsList = [] }, db) {
      // A missing user id is passed on as an empty string.
      for (const { userId = '' } of detailsList) joinTeam(db, { customerId, projectId }, 'DESIGNER', userId)
      moveOn(db, customerId, { serviceNode: 'n_liangchi' })
    },
  })

  rest.post<NewDispatch>('/project/member/review/review', ({ input: { cmd, processStartInfo }, ...call }) => {
    // Only the first entry of the list is used, even if several are sent.
    const [place] = cmd.projectList
    const customer = customers(call.db).find(({ id }) => id === place?.customerId)
    if (!customer?.addressLat) throw new Refusal('客户位置信息有误，请重新选择位置信息')
    refuseLost(call.db, customer.id, '派尺')
    // Without an approval process nobody could choose the designers later, so they must be named
    // now.
    if (!processStartInfo && !cmd.userList.length) throw new Refusal('请选择设计师')
    // Going through save applies the checks of toRecord to new dispatches as well.
    return save({ ...call, input: { customerId: customer.id, detailsList: cmd.userList, processStartInfo } })
  })
}
