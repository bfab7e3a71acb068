import type { DeviceInspectionRecord, DeviceProblem } from '../../src/api/camera.ts'
import { projects } from '../data/customers.ts'
import { siteTasks } from '../data/plan.ts'
import { staff, type Staff } from '../data/staff.ts'
import { teamMembers } from '../data/team.ts'
import { collection, type Database } from '../database.ts'
import { authorOf } from '../documents.ts'
import { photos } from '../documents/seed.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

const FOLLOWED_UP = 1
const BY_RECOGNITION = '-1'
const DAY_MS = 86_400_000

const WAYS = ['通过app进行监控巡检', '通过app打开时光机']
const FINDINGS = ['工人未戴安全帽', '材料堆放堵住通道', '现场有人吸烟', '下班后未断电', '垃圾未及时清运']

const filmedSites = (db: Database) => projects(db).filter(({ deviceBindStatus }) => deviceBindStatus === 'BING')

function teamOf(db: Database, siteId: string) {
  const ids = new Set(teamMembers(db).flatMap(({ projectId, userId }) => (projectId === siteId ? userId : [])))
  return staff(db).filter(({ id }) => ids.has(id))
}

/** Each time that somebody of the company has looked at a site through its camera, the latest first. */
const views = collection('cameraViews', (db, random) =>
  filmedSites(db).flatMap(({ id: businessId }) =>
    Array.from({ length: random.whole(3, 14) }, (_, index): DeviceInspectionRecord & { businessId: string } => {
      const { creator, avatar, positionName } = authorOf(random.pick(teamOf(db, businessId)))
      const createTime = db.day(-1 - index, random.whole(8, 18), random.whole(0, 59))
      return { businessId, creator, avatar, postTypeName: positionName, remark: random.pick(WAYS), createTime }
    }),
  ),
)

/** Whoever follows a problem up, and when. */
const followUp = ({ name, position }: Staff, followupTime: number) => ({
  status: FOLLOWED_UP,
  followupName: name,
  followupPostTypeName: position.name,
  followupTime,
})

const problems = collection('cameraProblems', (db, random) =>
  filmedSites(db).flatMap(({ id: projectId, customerId }) => {
    const team = teamOf(db, projectId)
    const task = siteTasks(db, projectId)[0]
    if (!task) return []
    return random.some(FINDINGS, random.whole(1, 4)).map((name, index): DeviceProblem => {
      const author = random.pick(team)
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

interface ViewQuery {
  businessId: string
  pageNo?: number
  pageSize: number
}

interface ProblemQuery {
  projectId: string
  status: number
  pageNo: number
  pageSize: number
}

type ProblemForm = Pick<DeviceProblem, 'id' | 'status' | 'followupType' | 'followupTime'> & { followupId: string }

/** Who has looked at a site through its cameras, and what was found wrong there. */
export function siteCameraArea(rest: Service) {
  const viewsOf = (db: Database, id: string) => views(db).filter(({ businessId }) => businessId === id)

  rest.post<ViewQuery>('/device/business/countCustomerDeviceInspection', ({ input, db }) => {
    // Owners look more often than the company does.
    const customerViewDay = viewsOf(db, input.businessId).length
    return { customerViewDay, customerViewCount: 2 * customerViewDay + 1 }
  })

  rest.post<ViewQuery>('/device/business/pageDeviceInspection', ({ input, db }) =>
    pageOf(viewsOf(db, input.businessId), { pageNo: 1, ...input }),
  )

  rest.post<ProblemQuery>('/device/business/problem/page', ({ input, db }) =>
    pageOf(
      problems(db).filter(({ projectId, status }) => projectId === input.projectId && status === input.status),
      input,
    ),
  )

  rest.post<ProblemForm>('/device/business/problem/update', ({ input, db }) => {
    const problem = problems(db).find(({ id }) => id === input.id)
    const user = staff(db).find(({ id }) => id === input.followupId)
    if (!problem || !user) throw new Refusal('问题不存在或已删除')
    Object.assign(problem, followUp(user, input.followupTime ?? Date.now()), { followupType: input.followupType })
  })
}
