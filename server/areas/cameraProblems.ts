/*
 * Holds the problems noted on filmed sites and answers the requests that list, add and close them.
 * The collection is filled from each site's team and first task, and the routes work on those same
 * stored records, changing them in place. A problem begins with status 0 and becomes FOLLOWED_UP
 * by one of two routes, which share the helper that writes who closed it and when. The first of
 * them refuses a problem that is already closed, while the second leaves it as it is.
 */
import type { DeviceProblem, ProblemFollowUp, ProblemReport } from '../../src/api/camera.ts'
import { filmedSites, siteOf } from '../data/customers.ts'
import { siteTasks } from '../data/plan.ts'
import { staff, type Staff } from '../data/staff.ts'
import { siteTeam } from '../data/team.ts'
import { collection, type Database } from '../database.ts'
import { photos } from '../documents/seed.ts'
import { findIn } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

const FOLLOWED_UP = 1
/**
 * Takes the place of a staff id as creatorId when no person noted the problem; creator and
 * position name are then blank.
 */
const BY_RECOGNITION = '-1'
const DAY_MS = 86_400_000

const FINDINGS = ['工人未戴安全帽', '材料堆放堵住通道', '现场有人吸烟', '下班后未断电', '垃圾未及时清运']

/** Whoever follows a problem up, and when. */
const followUp = ({ name, position }: Staff, followupTime: number) => ({
  status: FOLLOWED_UP,
  followupName: name,
  followupPostTypeName: position.name,
  followupTime,
})

const problems = collection('cameraProblems', (db, random) =>
  filmedSites(db).flatMap(({ id: projectId, customerId }) => {
    // The site's first task supplies the photos, so a site without tasks gets no problems.
    const team = siteTeam(db, projectId)
    const task = siteTasks(db, projectId)[0]
    if (!task) return []
    return random.some(FINDINGS, random.whole(1, 4)).map((name, index): DeviceProblem => {
      const author = random.pick(team)
      // Within a site the days run backwards: index 0 lies at day -2, index 1 at -5, index 2 at
      // -8. From index 2 on, a problem is already followed up, one day after it was created.
      const createTime = db.day(-2 - 3 * index, random.whole(8, 17), random.whole(0, 59))
      const isRecognised = random.chance(0.4)
      return {
        id: `${projectId}68${index || ''}`,
        projectId,
        customerId,
        name,
        status: 0,
        attachmentList: photos(task),
        receiverList: team.slice(0, 2).map((user) => ({ receiverId: user.id, receiverName: user.name })),
        creatorId: isRecognised ? BY_RECOGNITION : author.id,
        creator: isRecognised ? '' : author.name,
        creatorPostTypeName: isRecognised ? '' : author.position.name,
        createTime,
        ...(index > 1 && {
          ...followUp(random.pick(team), createTime + DAY_MS),
          followupType: random.pick(['整改', '罚单', '电话沟通']),
          followupRemark: random.chance(0.5) ? '已当场纠正，并向班组说明要求。' : '',
          followupAttachmentList: photos(task, 2),
        }),
      }
    })
  }),
)

interface ProblemQuery {
  projectId: string
  status: number
  pageNo: number
  pageSize: number
}

/**
 * Here the person is named by followupId, whereas the other route takes the user of the session.
 */
type ProblemForm = Pick<DeviceProblem, 'id' | 'status' | 'followupType' | 'followupTime'> & { followupId: string }

const problemOf = (db: Database, id: string) => findIn(problems(db), id, '问题不存在或已删除')

/** What was found wrong on sites through their cameras. */
export function cameraProblemArea(rest: Service) {
  rest.post<ProblemQuery>('/device/business/problem/page', ({ input, db }) =>
    pageOf(
      problems(db).filter(({ projectId, status }) => projectId === input.projectId && status === input.status),
      input,
    ),
  )

  rest.post<ProblemReport>('/device/business/problem/save', ({ input, db, user }) => {
    const site = siteOf(db, input.projectId)
    if (!input.name || !input.receiverList?.length) throw new Refusal('请选择问题点和处理人')
    const id = db.newId()
    // New problems go to the front of the list. The input is spread first, so that id, status,
    // creator and time set here win over whatever the form sent under those names.
    problems(db).unshift({
      ...input,
      id,
      customerId: site.customerId,
      status: 0,
      creatorId: user.id,
      creator: user.name,
      creatorPostTypeName: user.position.name,
      createTime: Date.now(),
    })
    return id
  })

  rest.post<ProblemFollowUp>('/device/business/problem/followup', ({ input, db, user }) => {
    const { id, followupType, followupRemark, attachmentList: followupAttachmentList } = input
    if (!followupType) throw new Refusal('请选择处理方式')
    const problem = problemOf(db, id)
    // A second follow-up would overwrite who closed the problem and how, so it is refused before
    // anything is written.
    if (problem.status === FOLLOWED_UP) throw new Refusal('该问题已跟进')
    const said = { followupType, followupRemark, followupAttachmentList }
    Object.assign(problem, followUp(user, Date.now()), said)
  })

  rest.post<ProblemForm>('/device/business/problem/update', ({ input, db }) => {
    // The staff member is looked up before the record is touched, so an unknown id changes
    // nothing.
    const user = findIn(staff(db), input.followupId, '跟进人不存在')
    const { followupType, followupTime = Date.now() } = input
    const problem = problemOf(db, input.id)
    // The form that follows it up has been saved all the same.
    if (problem.status !== FOLLOWED_UP) Object.assign(problem, followUp(user, followupTime), { followupType })
  })
}
