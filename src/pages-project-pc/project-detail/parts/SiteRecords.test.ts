/*
 * Mounts SiteRecords under different page addresses and reads, from the props handed to
 * RecordTabs, which feed is open and how many tags are offered.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import RecordTabs from '@/components/business/record/record-tabs/index.vue'
import { onPage } from '@/test/pages'
import SiteRecords from './SiteRecords.vue'

it.each([
  ['', 'broadcast', 3],
  ['typeDesc=验收', 'acceptance', 3],
  ['momentType=penaltyTicket', 'penaltyTicket', 4],
  // Which stops were asked for concerns nobody who looks at the console.
  ['momentType=suspendResume', 'broadcast', 3],
])('opened with "%s" the console shows the feed %s among %i', (address, panel, offered) => {
  // Shallow mounting stubs the children, but a stub still carries the props checked below.
  const wrapper = mount(SiteRecords, {
    props: { isInApp: false, hasBegun: true },
    ...onPage('project-detail-pc', address),
    shallow: true,
  })
  // The feed is the part of panel before the first slash.
  const { tabs } = wrapper.getComponent(RecordTabs).props()
  expect([tabs.panel.split('/')[0], tabs.offeredTags.length]).toEqual([panel, offered])
})
