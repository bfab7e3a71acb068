// Written by build/components.ts whenever the app is built or served.
import 'vant'

/**
 * Makes the app's own components known to Vue's template type check, so they can be used without
 * an import there. Only types are taken, so nothing is loaded by these entries.
 */
declare module 'vue' {
  export interface GlobalComponents {
    AppFeedback: typeof import('./components/app-feedback/index.vue')['default']
    PageFrame: typeof import('./components/page-frame/index.vue')['default']
    PageNotBuilt: typeof import('./components/page-not-built/index.vue')['default']
    TzIcon: typeof import('./components/tz-icon/index.vue')['default']
    TzLoading: typeof import('./components/tz-loading/index.vue')['default']
    TzNavbar: typeof import('./components/tz-navbar/index.vue')['default']
  }
}
