import type { DeviceProblem } from '../../src/api/camera.ts'
import { filmedSites } from '../data/customers.ts'
import { siteTasks } from '../data/plan.ts'
import { staff, type Staff } from '../data/staff.ts'
import { siteTeam } from '../data/team.ts'
import { collection } from '../database.ts'
import { photos } from '../documents/seed.ts'
import { pageOf, Refusal, type Service } from '../service.ts'

const FOLLOWED_UP = 1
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
    const team = siteTeam(db, projectId)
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

interface ProblemQuery {
  projectId: string
  status: number
  pageNo: number
  pageSize: number
}

type ProblemForm = Pick<DeviceProblem, 'id' | 'status' | 'followupType' | 'followupTime'> & { followupId: string }

/** What was found wrong on sites through their cameras. */
export function cameraProblemArea(rest: Service) {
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
