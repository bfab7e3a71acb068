/*
 * Mounts the chooser with three companies and checks how a search narrows the rows and moves the
 * emitted choice.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import TenantChooser from './index.vue'

const tenants = [
  { id: '1', corpName: '栖筑装饰' },
  { id: '2', corpName: 'KOVA 家居' },
  { id: '3', corpName: '云汐家居' },
]

it('finds companies by name and keeps the choice in sight', async () => {
  const chooser = mount(TenantChooser, { props: { tenants, modelValue: '3' } })
  const search = (word: string) => chooser.find('input').setValue(word)
  const rows = () => chooser.findAll('li').map((row) => row.text())
  const choice = () => chooser.emitted('update:modelValue')?.at(-1)

  // Neither the spaces nor the case may matter. Company 3, chosen at first, drops out of sight, so
  // the choice moves to 2.
  await search(' kova ')
  expect(rows()).toEqual(['KOVA 家居'])
  expect(choice()).toEqual(['2'])

  await search('家居')
  expect(rows()).toEqual(['KOVA 家居', '云汐家居'])

  await search('没有')
  expect(choice()).toEqual([''])
  expect(chooser.text()).toContain('未找到相关企业')
})
