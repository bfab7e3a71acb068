import { computed, reactive } from 'vue'
import type { EnumItem } from '@/api/dictionary'
import { apiProjectMemberList, type ProjectMember } from '@/api/project'
import { apiTenantParamGetValue } from '@/api/tenant'
import { useAppStore } from '@/stores/appState'

/** The roles that the company offers even while nobody has them; none when the setting can't be read. */
async function offeredRoles(): Promise<unknown[]> {
  try {
    const reply = await apiTenantParamGetValue({ type: 'SERVICE_TEAM_ROLES' })
    const values: unknown = JSON.parse((reply.status && reply.data?.paramValue) || '[]')
    return Array.isArray(values) ? values : []
  } catch {
    return []
  }
}

/** Who serves a customer, by role. */
export function useServiceTeam(customerId: () => string) {
  const team = reactive({
    state: 'loading' as 'loading' | 'error' | 'ready',
    roles: [] as EnumItem[],
    offered: [] as string[],
    members: [] as ProjectMember[],
  })

  async function loadRoles() {
    const known = useAppStore().getDictEnums('ProjectMemberUserTypeEnum')
    const [roles, offered] = await Promise.all([known, offeredRoles()])
    Object.assign(team, { roles, offered: offered.map(String) })
  }

  /** Members that are shown stay when new ones can't be had. */
  async function loadMembers() {
    if (!customerId()) return true
    const reply = await apiProjectMemberList({ customerId: customerId(), deleted: 0 }).catch(() => null)
    if (reply?.status) team.members = (reply.data ?? []).filter(({ deleted }) => !deleted)
    return !!reply?.status
  }

  async function load() {
    team.state = 'loading'
    const [, hasMembers] = await Promise.all([loadRoles(), loadMembers()]).catch(() => [])
    team.state = hasMembers ? 'ready' : 'error'
  }

  const groups = computed(() =>
    team.roles
      .map((role) => ({
        key: role.name,
        title: role.desc,
        isOffered: team.offered.includes(String(role.value)),
        records: team.members.filter(({ userType }) => userType === role.name),
      }))
      .filter(({ isOffered, records }) => isOffered || records.length),
  )

  return reactive({ state: computed(() => team.state), groups, load, loadMembers })
}
