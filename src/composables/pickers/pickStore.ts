import { pick } from './pick'

/** Lets the user choose one store; undefined when there was no choice. */
export async function pickStore() {
  const [store] =
    (await pick('refresh_select_dept_list', 'dept-select', { title: '选择门店', selectType: 'single' })) ?? []
  return store
}
