/*
 * Loads a dispatch with the names of its designers, lets people be added and removed, and sends
 * the list back. Stored details become designers in loadDispatch; loadDispatchToApprove fills an
 * empty list with the designers who serve the customer. The fields change the dispatch in place,
 * and nothing is sent until saveDesigners turns its designers into details again.
 */
import { apiUserInfo } from '@/api/account'
import { apiProjectMemberReviewInfo, apiProjectMemberReviewUpdate, type ProjectMemberReview } from '@/api/project'
import { dataOf } from '@/core/reply'
import type { DocFields, FieldContext } from '../forms/docFields'
import { pick } from '../pickers/pick'
import { loadMembers } from '../record/teamRoles'

interface Designer {
  /** Known for those who were sent before. */
  id?: string
  /**
   * Tells people apart when they are added or removed; id is the id of a record and may be
   * missing.
   */
  userId: string
  userName: string
  postId: string
}

/** Designers who are to measure a customer's house. */
export interface Dispatch extends Omit<ProjectMemberReview, 'detailsList'> {
  designers: Designer[]
}

type StoredDesigner = NonNullable<ProjectMemberReview['detailsList']>[number]

/** The records keep the person, not always the name. */
async function named({ id, userId = '', userName = '', postId = '' }: StoredDesigner): Promise<Designer> {
  // A stored name spares the request, and then postId is taken as stored, even if empty.
  if (userName) return { id, userId, userName, postId }
  const user = await dataOf(apiUserInfo(userId))
  // Without a nickname the userId stands in, so there is something to show. A stored post wins
  // over the user's present position.
  return { id, userId, userName: user?.nickName ?? userId, postId: postId || (user?.position?.id ?? '') }
}

/** Without designers of its own a dispatch is meant for those who serve the customer. */
async function servingDesigners(customerId: string): Promise<Designer[]> {
  const members = await loadMembers(customerId)
  return members
    .filter(({ userType }) => userType === 'DESIGNER')
    .map(({ id, userId, userName, postId = '' }) => ({ id, userId, userName, postId }))
}

export async function loadDispatch(id: string) {
  const stored = await dataOf(apiProjectMemberReviewInfo(id))
  if (!stored) throw new Error('The dispatch could not be loaded')
  const { detailsList = [], ...review } = stored
  // The names are fetched side by side and the order of the details is kept; one rejected lookup
  // makes the whole load fail.
  const data: Dispatch = { ...review, designers: await Promise.all(detailsList.map(named)) }
  return { status: true as const, data }
}

/** As its approvers see it: where nobody was named, those who serve the customer are meant. */
export async function loadDispatchToApprove(id: string, customerId = '') {
  const { status, data } = await loadDispatch(id)
  // The customer handed in goes before the one in the record.
  const designers = data.designers.length ? data.designers : await servingDesigners(customerId || data.customerId || '')
  return { status, data: { ...data, designers } }
}

/**
 * The dispatch's own id goes into each detail as projectMemberReviewId; the id inside the map is
 * the designer's. Names aren't sent, which is why named may have to look them up.
 */
const detailsOf = ({ id: projectMemberReviewId, designers }: Dispatch) =>
  designers.map(({ id, userId, postId }) => {
    return { id, userType: 'DESIGNER' as const, userId, postId, projectMemberReviewId }
  })

export const saveDesigners = (dispatch: Dispatch) =>
  apiProjectMemberReviewUpdate({
    id: dispatch.id,
    piTape: dispatch.piTape ?? true,
    detailsList: detailsOf(dispatch),
  })

async function addDesigners(dispatch: Dispatch, userType?: string) {
  const people = (await pick('refresh_select_user_list', 'user-select', { selectType: 'multi', userType })) ?? []
  // The id of a picked person is compared with userId, so somebody already on the list isn't added
  // twice.
  const added = people.filter(({ id }) => !dispatch.designers.some(({ userId }) => userId === id))
  dispatch.designers.push(
    ...added.map(({ id, name, position }) => ({ userId: id, userName: name, postId: position?.id ?? '' })),
  )
}

export const dispatchFields = (
  dispatch: Dispatch,
  { mode, config }: Pick<FieldContext, 'mode' | 'config'>,
): DocFields<Dispatch> => [
  {
    is: 'people',
    label: '设计师',
    // Those who approve it may name them too.
    required: mode === 'approve' || !config?.processTemplateId,
    people: dispatch.designers,
    // An approver picks without a limit to one type of user; others see designers only.
    choose: () => addDesigners(dispatch, mode === 'approve' ? undefined : 'DESIGNER'),
    // Puts a new list in place of the old one, while people still holds the list from when the
    // fields were built; they have to be built again to show the change.
    remove: (id) => (dispatch.designers = dispatch.designers.filter(({ userId }) => userId !== id)),
  },
]
