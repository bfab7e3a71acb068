import type { PageResult } from '@/core/rest'
import { get, post } from './define'

/** What a user has searched for, kept on the server. */
interface SearchHistory {
  userId: string
  businessType: 'global-search'
}

export const apiUserSearchRecordPage = get<
  PageResult<{ keyword?: string }>,
  SearchHistory & { pageNo: number; pageSize: number }
>('/user/search/record/page')
export const apiUserSearchRecordSave = post<unknown, SearchHistory & { keyword: string }>('/user/search/record/save')
/** Forgets all of it. */
export const apiUserSearchRecordDelete = post<unknown, SearchHistory>('/user/search/record/delete')
