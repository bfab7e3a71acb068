/*
 * Fetches roles and members side by side and joins them by role key in `groups`. Nothing is
 * fetched until the caller runs `load`; `refresh` asks for the members alone and leaves `state` as
 * it is.
 */
import { computed, reactive } from 'vue'
import { apiProjectMemberList, type ProjectMember } from '@/api/project'
import { loadTeamRoles, type TeamRole } from '@/composables/record/teamRoles'

/** Who serves a customer, by role. */
export function useServiceTeam(customerId: () => string) {
  const team = reactive({
    state: 'loading' as 'loading' | 'error' | 'ready',
    roles: [] as TeamRole[],
    members: [] as ProjectMember[],
  })

  const loadRoles = async () => void (team.roles = await loadTeamRoles())

  /** Members that are shown stay when new ones can't be had. */
  async function loadMembers() {
    // Without a customer there is nothing to ask for, which counts as success.
    if (!customerId()) return true
    const reply = await apiProjectMemberList({ customerId: customerId(), deleted: 0 }).catch(() => null)
    if (reply?.status) team.members = (reply.data ?? []).filter(({ deleted }) => !deleted)
    return !!reply?.status
  }

  async function load() {
    team.state = 'loading'
    // If the roles fail, the empty array leaves `hasMembers` undefined, and the state becomes
    // `error`.
    const [, hasMembers] = await Promise.all([loadRoles(), loadMembers()]).catch(() => [])
    team.state = hasMembers ? 'ready' : 'error'
  }

  // A wanted role is listed even when nobody fills it, any other only with members.
  const groups = computed(() =>
    team.roles
      .map((role) => ({ ...role, records: team.members.filter(({ userType }) => userType === role.key) }))
      .filter(({ isWanted, records }) => isWanted || records.length),
  )

  return reactive({ state: computed(() => team.state), groups, load, refresh: loadMembers })
}
