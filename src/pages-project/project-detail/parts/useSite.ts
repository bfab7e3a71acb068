/*
 * Loads a site's record by its own id or by its customer's, and shares it with the page together
 * with rights, nodes and a way to reload. Nothing is fetched until the caller runs load. The state
 * turns ready once both record and rights are there; a refused record leaves the page, and a
 * thrown error sets the error state. Later events renew the record and the nodes without going
 * back to loading.
 */
import { reactive, ref } from 'vue'
import { apiCustomerInfo } from '@/api/customer'
import { apiProjectInfoInfo, apiProjectInfoInfoBycustomerid, type ProjectInfo } from '@/api/project'
import { useFresh } from '@/composables/page/useFresh'
import { useRecordRights } from '@/composables/record/useRecordRights'
import { provideSite } from '@/composables/site/provideSite'
import { useSiteNodes } from '@/composables/site/useSiteNodes'
import { useLeave } from '@/composables/page/useLeave'
import { dataOf } from '@/core/reply'
import type { SiteEntry } from './siteEntry'

/** The site's record and the user's rights on it, provided to everything on the page. */
export function useSite(entry: SiteEntry) {
  const state = ref<'loading' | 'error' | 'ready'>('loading')
  const project = ref<ProjectInfo>()
  const rights = useRecordRights('project', entry.tableType)
  const shopId = ref('')
  const nodes = useSiteNodes()
  const leave = useLeave()

  function take(record: ProjectInfo) {
    // Applied on each load and reload, so readers of the address need not know of the customer's.
    project.value = { ...record, address: record.address || record.customerAddress }
  }

  async function learnShop(id: string) {
    const customer = await dataOf(apiCustomerInfo({ id }))
    shopId.value = customer?.shopId ?? shopId.value
  }

  /** Nothing but the record itself is needed for the page to open. */
  async function loadById(id: string) {
    void nodes.load(id)
    // Record and rights are fetched side by side, but both must arrive before the project is set,
    // so nobody sees the record without its rights.
    const [reply] = await Promise.all([apiProjectInfoInfo(id), rights.learn(id)])
    if (!reply.status || !reply.data) return leave(reply.message || '项目详情获取失败')
    // The requested id is put over the reply's, because reload takes the id from here.
    take({ ...reply.data, id })
    state.value = 'ready'
    if (reply.data.customerId) void learnShop(reply.data.customerId)
  }

  async function loadByCustomer(customerId: string) {
    const reply = await apiProjectInfoInfoBycustomerid({ customerId })
    if (!reply.status || !reply.data?.id) return leave('获取项目详情失败')
    void nodes.load(reply.data.id)
    // The id is known only from the reply, so the rights have to wait for the record here.
    await rights.learn(reply.data.id)
    take(reply.data)
    state.value = 'ready'
  }

  async function load() {
    state.value = 'loading'
    try {
      // The site's id wins when both are given.
      if (entry.id) await loadById(entry.id)
      else if (entry.customerId) await loadByCustomer(entry.customerId)
      else leave('获取项目详情失败')
    } catch {
      state.value = 'error'
    }
  }

  async function reload() {
    if (!project.value) return
    const { id } = project.value
    const record = await dataOf(apiProjectInfoInfo(id))
    // When the record cannot be had, the old one stays on display.
    if (record) take({ ...record, id })
  }

  const { platform, operable } = entry
  const { tableType, can } = rights
  const access = { shopId, tableType, platform, operable, can, rights, reload }
  // Handed over as a function, since the project is still undefined at this point and is replaced
  // on each reload.
  const context = provideSite(() => project.value, nodes, access)

  // With the plan the site's own dates change, too.
  const renew = () => project.value && Promise.all([reload(), context.reloadNodes()])
  // Before the first record is there, renew does nothing, so an early event cannot start a second
  // request.
  useFresh(
    reactive({ state, refresh: renew }),
    'updateCustomerInfo',
    'refreshTaskList',
    'SuspendResumeRefresh',
    'RectificationFinish',
  )

  return { state, context, nodes, load }
}
