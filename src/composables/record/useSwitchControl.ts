import { ref } from 'vue'
import type { apiProjectInfoCheckOperationPermission } from '@/api/project'
import { apiTenantSwitchConfigList, type TenantSwitch } from '@/api/tenant'

interface SwitchControlOptions {
  /** The kind of switches that govern the page's actions. */
  category: string
  checkPermissionApi: typeof apiProjectInfoCheckOperationPermission
  getConfigListApi?: typeof apiTenantSwitchConfigList
  /** Within so many milliseconds a record is not asked about again. */
  debounceInterval?: number
  businessIdKey?: 'projectId' | 'customerId'
}

/**
 * Which actions the company's switches forbid for a record, for example once its project has been closed.
 * A switch knows its action by the action's name. Every page has states of its own.
 */
export function useSwitchControl({
  category,
  checkPermissionApi,
  getConfigListApi = apiTenantSwitchConfigList,
  debounceInterval = 2000,
  businessIdKey = 'customerId',
}: SwitchControlOptions) {
  const switches = ref<TenantSwitch[]>([])
  /** By record and action: whether it is switched off. */
  const rowDisabledMap = ref<Record<string, Record<string, boolean>>>({})
  const initialized = ref(false)
  const loads = new Map<string, { startedAt: number; running?: Promise<void> }>()
  let reading: Promise<void> | undefined

  async function readConfig() {
    const reply = await getConfigListApi().catch(() => null)
    if (reply?.status && Array.isArray(reply.data)) {
      switches.value = reply.data.filter((entry) => entry.switchTypeCategory === category)
      initialized.value = true
    }
    reading = undefined
  }

  async function initConfig() {
    if (!initialized.value) await (reading ??= readConfig())
  }

  async function check(id: string, { switchType, switchTypeDesc }: TenantSwitch) {
    const reply = await checkPermissionApi({ switchType, [businessIdKey]: id }).catch(() => null)
    return reply && ([switchTypeDesc, !(reply.status && reply.data?.allowed === true)] as const)
  }

  async function loadRowDisabledStatus(id: string, names: string[] = []) {
    const asked = switches.value.filter((entry) => !names.length || names.includes(entry.switchTypeDesc))
    if (!id || !asked.length) return
    const last = loads.get(id)
    if (last?.running) return last.running
    if (last && Date.now() - last.startedAt < debounceInterval) return
    const load = { startedAt: Date.now(), running: undefined as Promise<void> | undefined }
    loads.set(id, load)
    load.running = Promise.all(asked.map((entry) => check(id, entry))).then((answers) => {
      load.running = undefined
      // Forgotten meanwhile: the record has changed.
      if (loads.get(id) === load) rowDisabledMap.value[id] = Object.fromEntries(answers.filter((answer) => !!answer))
    })
    return load.running
  }

  const isButtonControlled = (name: string) => switches.value.some((entry) => entry.switchTypeDesc === name)

  const checkButtonDisabled = (id: string, name: string) =>
    isButtonControlled(name) && rowDisabledMap.value[id]?.[name] === true

  /** Forgets what is known of a record, or of all: the next load asks anew. */
  function clearRowCache(id?: string) {
    for (const known of id ? [id] : [...loads.keys()]) {
      delete rowDisabledMap.value[known]
      loads.delete(known)
    }
  }

  return {
    rowDisabledMap,
    initialized,
    initConfig,
    loadRowDisabledStatus,
    clearRowCache,
    isButtonControlled,
    checkButtonDisabled,
  }
}

export type SwitchControl = ReturnType<typeof useSwitchControl>
