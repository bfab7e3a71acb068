import { get } from './define'

/** Whether the user may clock in at the site; a refusal says why not. */
export const apiClockInValidate = get<unknown, { projectId: string }>('/clockIn/validate', { toast: false })
