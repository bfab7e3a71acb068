/// <reference types="vite/client" />

interface ImportMetaEnv {
  /**
   * The type admits two literals or nothing, but TypeScript doesn't check what the env files hold,
   * so another value would pass unnoticed at run time.
   */
  readonly VITE_ENV_TYPE?: 'PRO' | 'UAT'
  /**
   * Members without a question mark are typed as set. Vite doesn't enforce that: one missing from
   * the environment is undefined when read.
   */
  readonly VITE_BASE_URL: string
  readonly VITE_GATEWAY: string
  readonly VITE_SSO_URL?: string
  readonly VITE_AI_URL?: string
  readonly VITE_PLM_GATEWAY?: string
  readonly VITE_MANUAL_URL?: string
  readonly VITE_WS_CHAT_URL?: string
  readonly VITE_OSS_BUCKET_NAME: string
  readonly VITE_OSS_URL: string
  readonly VITE_OSS_PRO_URL?: string
  readonly VITE_OSS_KOVA_URL?: string
  readonly VITE_OSS_KOVA_PRO_URL?: string
  readonly VITE_OSS_CDN_URL: string
  readonly VITE_OSS_CDN_PRO_URL?: string
  readonly VITE_OSS_CDN_KOVA_URL?: string
  readonly VITE_OSS_CDN_KOVA_PRO_URL?: string
  /**
   * Vite hands env values over as strings, so a reader that needs a list or a map has to parse it.
   */
  readonly VITE_OSS_HOST_MAP?: string
  readonly VITE_OSS_PASS_THROUGH_HOST?: string
  readonly VITE_OSS_STORAGE_HOSTS?: string
  readonly VITE_MESSAGE_SECRET_KEY: string
  readonly VITE_WECHAT_TEMPLATE_ID?: string
  readonly VITE_PREVIEW_URL: string
  readonly VITE_AMAP_URL: string
  readonly VITE_AMAP_KEYS: string
  readonly VITE_MAP_TILES?: string
  readonly VITE_OWN_WEB_HOSTS?: string
  readonly VITE_CAMERA_PAGE_URL?: string
  readonly VITE_CONSOLE_URL?: string
  readonly VITE_DESIGN_HOSTS?: string
  readonly VITE_PANORAMA_URL?: string
  readonly VITE_SHARE_FALLBACK_URL?: string
  readonly VITE_MALL_PROGRAM_URL?: string
  readonly VITE_SUPPLIER_PORTAL_URL?: string
  readonly VITE_KOVA_ORDERING_URL?: string
  readonly VITE_IOS_BUNDLE_ID?: string
  readonly VITE_APP_STORE_ID?: string
  readonly VITE_APP_GALLERY_ID?: string
  readonly VITE_ANDROID_PACKAGE?: string
  readonly VITE_COMPANY_NAME?: string
  readonly VITE_PUBLISHER?: string
}

/**
 * TypeScript can't read single-file components by itself; this gives such imports a general
 * component type, which says nothing of their particular props.
 */
declare module '*.vue' {
  import type { DefineComponent } from 'vue'
  const component: DefineComponent
  export default component
}
