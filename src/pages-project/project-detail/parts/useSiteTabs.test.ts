/*
 * Checks on which panel a site page opens for given parameters, position and rights, and which
 * page reacts to events that switch tabs. Each page is an entry on the shared navigation stack,
 * provided to a component that renders nothing. The context has neither project nor site id, so no
 * rectifications are counted and no server is needed.
 */
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { defineComponent, nextTick, reactive, ref } from 'vue'
import { emitAppEvent } from '@/composables/page/appEvents'
import type { SiteContext } from '@/composables/record/recordContext'
import { pageKey } from '@/composables/page/usePage'
import type { RecordTabs } from '@/composables/record/useRecordTabs'
import { createEntry, navigation } from '@/core/navigation'
import { encodeQuery } from '@/core/query'
import { routeByName } from '@/core/routes'
import { useUserStore } from '@/stores/userState'
import { readSiteEntry } from './siteEntry'
import { useSiteTabs } from './useSiteTabs'

/**
 * Read by each page's can, so a new value changes the tabs of pages that are already open.
 */
const rights = ref<string[]>([])

/** Opens a site page on top of the stack. */
function open(query: Record<string, string> = {}) {
  // The stack's length is taken before the page joins it: 0 for the first page and 1 for the
  // second.
  const page = createEntry(routeByName('project-detail'), encodeQuery(query), navigation.stack.length)
  navigation.stack = [...navigation.stack, page]
  const context = reactive({ projectId: '', can: (action: string) => rights.value.includes(action) })
  let tabs!: RecordTabs
  const setup = () => {
    tabs = useSiteTabs(context as SiteContext, readSiteEntry(page.query))
    return () => null
  }
  mount(defineComponent({ setup }), { global: { provide: { [pageKey as symbol]: page } } })
  return tabs
}

beforeEach(() => {
  // The stack and the rights outlive a test, so they are emptied along with the store.
  setActivePinia(createPinia())
  navigation.stack = []
  rights.value = []
})

// No rights are given here. A wish for collectPlan therefore ends on requestFunds, the first tag
// left, and one for baojia on hetong. Where the position lacks the whole tab, the page falls back
// to broadcast. With a followId, inspection beats the asked acceptance, and problem beats monitor.
it.each([
  [{}, '', 'broadcast'],
  [{ typeDesc: '验收' }, '', 'acceptance'],
  [{ currentTab: 'PaymentRecords', typeDesc: '收款' }, '', 'requestFunds'],
  [{ currentTab: 'PaymentRecords', momentType: 'requestFunds' }, 'ProjectManagerOutside', 'requestFunds'],
  [{ currentTab: 'ContractQuotation', momentType: 'baojia' }, '', 'hetong'],
  [{ currentTab: 'ContractQuotation' }, 'Worker', 'broadcast'],
  [{ currentTab: 'ContractQuotation' }, 'WorkerOutside', 'broadcast'],
  [{ currentTab: 'PaymentRecords', momentType: 'collectPlan' }, 'Worker', 'broadcast'],
  [{ momentType: 'acceptance', currentInspectionTab: 'monitor', followId: '5' }, '', 'inspection/problem'],
  [{ code: 'rectification' }, '', 'rectification'],
  [{ currentTab: 'ServiceTeam' }, '', 'ServiceTeam'],
])('opens with %j for "%s" on %s', (query, type, panel) => {
  // The position must be set before opening, because the tabs are chosen during setup.
  useUserStore().$patch({ userInfo: { position: { type, typeName: '' } } })
  expect(open(query as Record<string, string>).panel).toBe(panel)
})

it('opens the asked money panel as soon as the rights to it are known', async () => {
  const tabs = open({ currentTab: 'PaymentRecords', momentType: 'collectPlan' })
  // The asked tag is not on offer yet, but the wish has to survive until the rights arrive.
  expect(tabs.tab.tags?.map(({ code }) => code)).toEqual(['requestFunds', 'reqfundPlan'])
  rights.value = ['viewCollectAndRefund', 'viewCollectPlan']
  await nextTick()
  expect(tabs.panel).toBe('collectPlan')
})

it('turns only the page that the user comes back to', () => {
  const [below, above] = [open(), open()]
  // With another page on top, the site page directly beneath it is the one to turn.
  navigation.stack = [...navigation.stack, createEntry(routeByName('work-site-broadcast'), '', 2)]
  emitAppEvent('setCurrentTab', 'ProjectMoments')
  emitAppEvent('setTagCodes', 'acceptance')
  expect([below.panel, above.panel]).toEqual(['broadcast', 'acceptance'])

  // Now only the lower page is in the stack. The upper one is still mounted and must ignore the
  // event.
  navigation.stack = navigation.stack.slice(0, 1)
  emitAppEvent('setCurrentTab', { name: 'BlankingList', tag: 'blankingDetail' })
  expect([below.panel, above.panel]).toEqual(['blankingDetail', 'acceptance'])
})
