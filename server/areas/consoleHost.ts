import { customers, projects } from '../data/customers.ts'
import type { Group } from '../database.ts'
import { Service } from '../service.ts'
import { serveWebPage } from '../webPage.ts'

/** Stands for the office's console: frames the app's pages for it, and lists what they tell it. */
export function createConsoleHost(group: Group) {
  const console = new Service(group)
  console.get('/sites', ({ db }) =>
    projects(db).map(({ id, name, customerId }) => {
      const owner = customers(db).find((customer) => customer.id === customerId)
      return { id, name, customerId, houseProjectName: owner?.houseProjectName }
    }),
  )
  serveWebPage(console.app, new URL('../consoleHost/', import.meta.url))
  return console.app
}
