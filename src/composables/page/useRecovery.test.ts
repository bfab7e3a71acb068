import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { ApiResponse } from '@/core/rest'
import { usePagedList } from '../lists/usePagedList'
import { useLoad } from './useLoad'

it('asks for all that had failed once one of it has come, without going round in circles', async () => {
  let isDown = true
  let asked = 0
  const answer = async <T>(data: T): Promise<ApiResponse<T>> =>
    isDown ? Promise.reject(new Error('no answer')) : { status: true, code: '200', message: '', data }
  const figures = useLoad(() => answer(3))
  const broken = useLoad(() => (asked++, Promise.reject(new Error('gone'))))
  const list = usePagedList({ fetch: () => answer({ records: [{ id: 1 }] }) })
  await list.reload()
  expect([figures.state, list.state]).toEqual(['error', 'error'])

  isDown = false
  await list.retry()
  await flushPromises()
  expect([figures.data, list.rows, broken.state]).toEqual([3, [{ id: 1 }], 'error'])
  expect(asked).toBeLessThan(4)
})
