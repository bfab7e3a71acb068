/*
 * Mounts the clock-in form with a fake phone position and a fake server, taps the round button,
 * and reads the request that creates the clock-in.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it } from 'vitest'
import { phone } from '@/platform/shell'
import { fakeServer, ok } from '@/test/fakeServer'
import { onPage } from '@/test/pages'
import ClockInForm from './ClockInForm.vue'

it('clocks in at the site, and where the phone is', async () => {
  setActivePinia(createPinia())
  phone.facts.osName = 'ios'
  phone.answers.currentPosition = { latitude: 30.27, longitude: 120.15 }
  // With no photo required, the tap can go straight through to the request.
  const sent = fakeServer(({ path }) => ok(path.endsWith('/config/get') ? { photoRequired: false } : null))
  const form = mount(ClockInForm, { props: { projectId: '7' }, ...onPage('project-detail') })
  // Lets the answers asked for on mounting arrive before the tap.
  await flushPromises()
  await form.get('.round').trigger('click')
  await flushPromises()
  const { projectId, lat, lng } = sent.find(({ path }) => path.endsWith('/clockIn/create'))!.data
  // Compared in whole degrees, so a slight shift of the coordinates on their way does not matter.
  expect([projectId, Math.round(Number(lat)), Math.round(Number(lng))]).toEqual(['7', 30, 120])
})
