import { apiCheckTemplate, type AcceptanceCheckItem, type CheckTemplateItem } from '@/api/siteRecord'

export const PASSED = 1
export const FAILED = 0
const UNANSWERED = -1

/** The points of a template, none of them answered and the first unfolded; null when they could not be had. */
export async function pointsOf(templateId: string): Promise<AcceptanceCheckItem[] | null> {
  const reply = await apiCheckTemplate(templateId).catch(() => null)
  return reply?.status ? (reply.data?.checkTemplateItemList ?? []).map(fromTemplate) : null
}

const fromTemplate = (item: CheckTemplateItem, index: number): AcceptanceCheckItem => ({
  ...item,
  id: '',
  result: UNANSWERED,
  notIncluded: false,
  remark: '',
  mustUpload: !!item.mustUpload,
  refAttachmentList: item.attachmentList ?? [],
  checkAttachmentList: [],
  show: index === 0,
})

export const fromRecord = (item: AcceptanceCheckItem, index: number): AcceptanceCheckItem => ({
  ...item,
  notIncluded: !!item.notIncluded,
  mustUpload: !!item.mustUpload,
  refAttachmentList: item.refAttachmentList ?? [],
  checkAttachmentList: item.checkAttachmentList ?? [],
  show: index === 0,
})

/** What the project does not include can't have failed. */
export const toSave = (point: AcceptanceCheckItem) =>
  point.notIncluded && point.result === UNANSWERED ? { ...point, result: PASSED } : point

export const hasFailed = ({ result, notIncluded }: AcceptanceCheckItem) => result === FAILED && !notIncluded

/** What a failed point has to say in a notice to repair it. */
export const toFault = ({ name, remark = '', checkAttachmentList = [] }: AcceptanceCheckItem) => ({
  beforeContent: `${name}不合格：${remark}`,
  beforeAttachmentList: checkAttachmentList,
})

/** The first point that keeps the acceptance from being submitted, with the text that says why. */
export function findGap(points: AcceptanceCheckItem[]) {
  const needed = points.filter(({ requiredItems, notIncluded }) => requiredItems && !notIncluded)
  const unanswered = needed.find(({ result }) => result === UNANSWERED)
  if (unanswered) return { point: unanswered, text: '请选择验收状态' }
  const bare = needed.find(({ mustUpload, checkAttachmentList }) => mustUpload && !checkAttachmentList?.length)
  return bare && { point: bare, text: `请上传${bare.name}验收图片/视频` }
}
