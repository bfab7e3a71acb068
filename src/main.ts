/*
 * Assembles the app and starts it: stores and error reporting come first, then the session
 * callbacks, then the phone and foreground listeners, and last the launch and navigation. The
 * session callbacks are functions, so the user store is looked up when they run and not when they
 * are handed over.
 */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import App from './App.vue'
import { btndebounce } from '@/composables/page/btndebounce'
import { logError } from '@/composables/start/eventLog'
import { onBackground, onForeground, onLaunch, reportError } from '@/composables/start/startApp'
import { ignoreDoubleTaps } from './core/doubleTaps'
import { setForeground, startNavigation } from './core/navigation'
import { connectPhone } from './core/phone'
import { restClient } from './core/rest'
import { connectSession } from './core/session'
import { onForegroundChange } from './platform/runtime'
import { loginRouteGuard } from './stores/loginRouteGuard'
import { storePersistencePlugin } from './stores/persistence'
import { useUserStore } from './stores/userState'
import './styles/tokens.css'
import './styles/base.css'

const app = createApp(App)
app.use(createPinia().use(storePersistencePlugin))
app.directive('btndebounce', btndebounce)
app.config.errorHandler = reportError
// Some error events carry no error object, such as those of scripts from another origin, and are
// skipped.
addEventListener('error', ({ error }) => error && reportError(error))
// Refused requests were reported by the client itself.
addEventListener('unhandledrejection', ({ reason }) => reason instanceof Error && reportError(reason))

connectSession(() => useUserStore().settledSession)
restClient.connect({
  sessionToken: () => useUserStore().Authorization,
  endSession: () => useUserStore().endSession(),
  logError,
})

connectPhone()
ignoreDoubleTaps()
onForegroundChange((foreground) => {
  setForeground(foreground)
  if (foreground) void onForeground()
  else onBackground()
})

onLaunch()
// The root is mounted only once navigation has started, and the first foreground run follows the
// mount.
void startNavigation(loginRouteGuard).then(() => {
  app.mount('#app')
  void onForeground()
})
