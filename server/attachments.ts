import type { StoredFile } from '../src/api/contract.ts'
import type { Database } from './database.ts'
import type { Service } from './service.ts'

interface WithFiles {
  imageAttachmentList?: StoredFile[]
  attachmentList?: StoredFile[]
}

const holders = new Set<(db: Database) => WithFiles[]>()

/** For records whose files can be deleted one by one. */
export const withDeletableFiles = (read: (db: Database) => WithFiles[]) => void holders.add(read)

/**
 * Uploaded files become records of their own. So do those of another record, from which this one was copied: each
 * keeps only what is `known` of itself.
 */
export function storeFiles(db: Database, files: StoredFile[] = [], known: WithFiles = {}) {
  const own = [...(known.imageAttachmentList ?? []), ...(known.attachmentList ?? [])].map(({ id }) => id)
  return files.map((file) => ({ ...file, id: file.id && own.includes(file.id) ? file.id : db.newId() }))
}

export function attachmentArea(rest: Service) {
  rest.post<{ idList: string[] }>('/project/attachment/batchDelete', ({ input, db }) => {
    const isKept = ({ id }: StoredFile) => !id || !input.idList.includes(id)
    for (const record of [...holders].flatMap((read) => read(db))) {
      record.imageAttachmentList = record.imageAttachmentList?.filter(isKept)
      record.attachmentList = record.attachmentList?.filter(isKept)
    }
  })
}
