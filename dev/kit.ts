/*
 * Mounts the component showcase as an app of its own, with the app's real store, navigation and
 * REST modules behind it.
 */
import { createPinia } from 'pinia'
import { createApp, watch } from 'vue'
import { btndebounce } from '@/composables/page/btndebounce'
import { navigation } from '@/core/navigation'
import { restClient } from '@/core/rest'
import { storePersistencePlugin } from '@/stores/persistence'
import { useUserStore } from '@/stores/userState'
import Kit from './Kit.vue'
import '@/styles/tokens.css'
import '@/styles/base.css'

createApp(Kit).use(createPinia().use(storePersistencePlugin)).directive('btndebounce', btndebounce).mount('#app')

// The token is looked up at each call, in the Pinia installed above, and not once here.
restClient.connect({ sessionToken: () => useUserStore().Authorization, endSession() {}, logError() {} })

// A component that opens a page leads into the app itself.
watch(
  () => navigation.stack,
  () => location.reload(),
)
