import { apiProjectMemberList } from '@/api/project'
import { apiTenantParamGetValue } from '@/api/tenant'
import { useAppStore } from '@/stores/appState'

/** A role in the team that serves a customer. */
export interface TeamRole {
  key: string
  title: string
  /** The company wants somebody to have it. */
  isWanted: boolean
}

/** None when the setting can't be read. */
async function wantedRoles(): Promise<string[]> {
  try {
    const reply = await apiTenantParamGetValue({ type: 'SERVICE_TEAM_ROLES' })
    const values: unknown = JSON.parse((reply.status && reply.data?.paramValue) || '[]')
    return Array.isArray(values) ? values.map(String) : []
  } catch {
    return []
  }
}

/** All roles, in the company's order. */
export async function loadTeamRoles(): Promise<TeamRole[]> {
  const known = useAppStore().getDictEnums('ProjectMemberUserTypeEnum')
  const [roles, wanted] = await Promise.all([known, wantedRoles()])
  return roles.map(({ name, value, desc }) => ({ key: name, title: desc, isWanted: wanted.includes(String(value)) }))
}

/** Who serves a customer. Nobody is an answer; without any it fails, as saving a team that isn't known would dismiss it. */
export async function loadMembers(customerId: string) {
  if (!customerId) return []
  const reply = await apiProjectMemberList({ customerId, deleted: 0 })
  if (!reply.status) throw new Error('The team could not be learnt')
  return (reply.data ?? []).filter(({ deleted }) => !deleted)
}
