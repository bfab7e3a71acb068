import { replaceAll, type NavigationGuards } from '@/core/navigation'
import { useUserStore } from './userState'

/** Keeps pages that need a session from being shown without one. */
export const loginRouteGuard: NavigationGuards = {
  before(target) {
    const store = useUserStore()
    if (target.name === 'login') store.setLoginPage(true)
    return store.isLogined || target.noLogin ? null : 'login'
  },
  after(target) {
    const store = useUserStore()
    store.setLoginPage(target.name === 'login')
    if (!store.isLogined && !target.noLogin) void replaceAll('login')
  },
}
