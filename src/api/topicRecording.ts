import type { PageResult } from '@/core/rest'
import { post, read } from './define'
import type { UploadedFile } from './file'

/** A spoken note about a site. */
export interface TopicRecording {
  id: string
  title?: string
  topicId?: string
  topicName?: string
  projectId?: string
  projectName?: string
  /** In seconds, as the server has measured it. */
  duration?: number
  createTime?: number | string
  recording?: Pick<UploadedFile, 'path' | 'name' | 'suffix'>
  /** What was said, once the server has written it down. */
  transcription?: string
}

export const apiTopicRecordingPage = read<PageResult<TopicRecording>, { pageNo: number; pageSize: number }>(
  '/topicRecording/page',
)

/** A new one; the size is the server's to find out. */
export interface NewRecording extends Required<Pick<TopicRecording, 'title' | 'topicId' | 'projectId'>> {
  recording: NonNullable<TopicRecording['recording']> & { size: '' }
}

export const apiTopicRecordingCreate = post<unknown, NewRecording>('/topicRecording/create')

export const apiTopicRecordingUpdate = post<
  unknown,
  Pick<TopicRecording, 'id' | 'title' | 'projectId' | 'transcription'>
>('/topicRecording/update')
export const apiTopicRecordingDelete = post<unknown, { id: string }>('/topicRecording/delete')
