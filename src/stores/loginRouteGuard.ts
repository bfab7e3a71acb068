import { replaceAll, type NavigationGuards } from '@/core/navigation'
import { useUserStore } from './userState'

/** Keeps pages that need a session from being shown without one. */
export const loginRouteGuard: NavigationGuards = {
  before(target) {
    const store = useUserStore()
    const mayOpen = store.isLogined || target.noLogin
    if (!mayOpen || target.name === 'login') store.setLoginPage(true)
    return mayOpen ? null : 'login'
  },
  after(target, previous) {
    const store = useUserStore()
    // A page that arrives while the log-in page is on its way changes nothing.
    if (!previous || [previous.name, target.name].includes('login')) store.setLoginPage(target.name === 'login')
    if (!store.isLogined && !target.noLogin && !store.isLoginPage) void replaceAll('login')
  },
}
