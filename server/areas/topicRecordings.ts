/*
 * Keeps voice recordings with a title, a topic and, if wanted, a site. Creating one ties a file
 * that is already in the bucket to the user, and the paged list shows users only what they created
 * themselves. Names of topics and sites are not stored but looked up at each reading.
 */
import type { TopicRecording } from '../../src/api/topicRecording.ts'
import { projects, siteOf } from '../data/customers.ts'
import { TOPICS, topicRecordings } from '../data/topicRecordings.ts'
import type { Database } from '../database.ts'
import { findIn, remove } from '../records.ts'
import { pageOf, Refusal, type Service } from '../service.ts'
import { soundLength } from '../soundLength.ts'
import { findFile } from './bucket.ts'

const nameOf = (entries: { id: string; name: string }[], id?: string) => entries.find((entry) => entry.id === id)?.name

/**
 * Called only for the refusal that siteOf may throw; a recording without a site passes.
 */
function checkSite(db: Database, projectId?: string) {
  if (projectId) siteOf(db, projectId)
}

/** The spoken notes of the user. */
export function topicRecordingArea(rest: Service) {
  rest.post<{ pageNo: number; pageSize: number }>('/topicRecording/page', ({ input, db, user }) => {
    const own = topicRecordings(db).filter(({ creatorId }) => creatorId === user.id)
    const { records, total } = pageOf(own, input)
    // The total counts all recordings of the user, not just this page. The creatorId is taken off
    // each record before it is sent.
    return {
      total,
      records: records.map(({ creatorId: _, ...recording }) => ({
        ...recording,
        topicName: nameOf(TOPICS, recording.topicId),
        projectName: nameOf(projects(db), recording.projectId),
      })),
    }
  })

  rest.post<TopicRecording>('/topicRecording/create', ({ input, db, user }) => {
    const { title, topicId, projectId, recording } = input
    checkSite(db, projectId)
    // Takes what follows the last "/bucket/": "x/bucket/a/b.mp3" gives "a/b.mp3". A path without
    // that part is used whole.
    const key = recording?.path.split('/bucket/').at(-1) ?? ''
    const file = findFile(db.group, key)
    if (!file) throw new Refusal('录音文件不存在')
    // New recordings go to the front, so the list shows the latest first. The duration is measured
    // from the bytes of the file, not taken from the form.
    topicRecordings(db).unshift({
      id: db.newId(),
      creatorId: user.id,
      ...{ title, topicId, projectId, recording },
      duration: soundLength(file.bytes),
      createTime: Date.now(),
    })
  })

  rest.post<TopicRecording>('/topicRecording/update', ({ input, db }) => {
    const { id, title, projectId, transcription } = input
    checkSite(db, projectId)
    const recording = findIn(topicRecordings(db), id, '录音不存在或已删除')
    // A missing transcription keeps the stored one, while an empty string replaces it. Title and
    // projectId are always overwritten, so leaving out projectId detaches the recording from its
    // site.
    Object.assign(recording, { title, projectId, transcription: transcription ?? recording.transcription })
  })

  rest.post<{ id: string }>('/topicRecording/delete', ({ input, db }) => {
    // Only the refusal for an unknown id is wanted here; the result is not used.
    findIn(topicRecordings(db), input.id, '录音不存在或已删除')
    remove(topicRecordings(db), ({ id }) => id === input.id)
  })
}
