/**
 * Turns an acceptance into one JSON text in a fixed order, with missing fields filled by defaults:
 * no remark and an empty one give the same text.
 */
interface Report {
  description?: string
  checkItems?: {
    name: string
    result: number
    notIncluded?: boolean
    remark?: string
    checkAttachmentList?: { path?: string }[]
  }[]
}

/** An acceptance as its owner reads and signs it. */
export const signedPart = ({ description = '', checkItems = [] }: Report) =>
  JSON.stringify([
    description,
    checkItems.map(({ name, result, notIncluded = false, remark = '', checkAttachmentList }) => [
      ...[name, result, notIncluded, remark],
      checkAttachmentList?.map(({ path }) => path) ?? [],
    ]),
  ])
