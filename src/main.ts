import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { replaceAll, startNavigation } from './core/navigation'
import { restClient } from './core/rest'
import { loginRouteGuard } from './stores/loginRouteGuard'
import { storePersistencePlugin } from './stores/persistence'
import { useUserStore } from './stores/userState'
import './styles/tokens.css'
import './styles/base.css'

const app = createApp(App)
app.use(createPinia().use(storePersistencePlugin))

restClient.connect({
  sessionToken: () => useUserStore().Authorization,
  endSession() {
    const store = useUserStore()
    if (store.isLoginPage) return
    store.setLoginPage(true)
    store.clearTokens()
    void replaceAll('login')
  },
  logError: () => {},
})

void startNavigation(loginRouteGuard).then(() => app.mount('#app'))
