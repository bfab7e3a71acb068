const env = import.meta.env

/** Settings that begin with "/" point to the app's own origin. */
const address = (setting = '') => (setting.startsWith('/') ? location.origin + setting : setting)

const list = (setting = '') => setting.split(',').filter(Boolean)

/** The configuration record of the build's environment; read-only at run time. */
export const envConfig = Object.freeze({
  nodeEnv: env.MODE,
  nodeEnvType: env.VITE_ENV_TYPE ?? 'PRO',
  envVersion: env.VITE_ENV_TYPE ?? 'PRO',
  baseUrl: address(env.VITE_BASE_URL),
  gateway: address(env.VITE_GATEWAY),
  ssoUrl: address(env.VITE_SSO_URL),
  aiUrl: address(env.VITE_AI_URL),
  plmGateway: address(env.VITE_PLM_GATEWAY),
  manualUrl: address(env.VITE_MANUAL_URL),
  wsChatUrl: env.VITE_WS_CHAT_URL ?? '',
  onceHeader: env.VITE_ONCE_HEADER ?? '',
  appCode: 'VELK',
  subAppCode: 'HXWUQS830',
  ossBucketName: env.VITE_OSS_BUCKET_NAME,
  ossUrl: address(env.VITE_OSS_URL),
  ossProUrl: address(env.VITE_OSS_PRO_URL ?? env.VITE_OSS_URL),
  ossKovaUrl: address(env.VITE_OSS_KOVA_URL ?? env.VITE_OSS_URL),
  ossKovaProUrl: address(env.VITE_OSS_KOVA_PRO_URL ?? env.VITE_OSS_URL),
  ossCdnUrl: address(env.VITE_OSS_CDN_URL),
  ossCdnProUrl: address(env.VITE_OSS_CDN_PRO_URL ?? env.VITE_OSS_CDN_URL),
  ossCdnKovaUrl: address(env.VITE_OSS_CDN_KOVA_URL ?? env.VITE_OSS_CDN_URL),
  ossCdnKovaProUrl: address(env.VITE_OSS_CDN_KOVA_PRO_URL ?? env.VITE_OSS_CDN_URL),
  ossHostMap: list(env.VITE_OSS_HOST_MAP).map((pair) => pair.split('=') as [bucket: string, delivery: string]),
  ossPassThroughHost: env.VITE_OSS_PASS_THROUGH_HOST ?? '',
  ossStorageHosts: list(env.VITE_OSS_STORAGE_HOSTS),
  messageSecretKey: env.VITE_MESSAGE_SECRET_KEY,
  /** The template of the messages to which users subscribe in WeChat. */
  wechatTemplateId: env.VITE_WECHAT_TEMPLATE_ID ?? '',
  previewUrl: address(env.VITE_PREVIEW_URL),
  amapUrl: address(env.VITE_AMAP_URL),
  amapKeys: list(env.VITE_AMAP_KEYS),
  mapTiles: env.VITE_MAP_TILES ?? '',
  /** Hosts whose web pages know the user by the session's token. */
  ownWebHosts: list(env.VITE_OWN_WEB_HOSTS).map((host) => (host === '/' ? location.host : host)),
  /** Shows the cameras of the sites. */
  cameraPageUrl: address(env.VITE_CAMERA_PAGE_URL),
  /** The office's console, which frames pages of the app. */
  consoleUrl: address(env.VITE_CONSOLE_URL),
  /** The platform on which panoramas are designed, and where everybody can see the same ones. */
  panoramas: { designHosts: list(env.VITE_DESIGN_HOSTS), url: env.VITE_PANORAMA_URL ?? '' },
  /** Opened by a shared card where WeChat knows no mini programs. */
  shareFallbackUrl: address(env.VITE_SHARE_FALLBACK_URL),
  /** Opens the mall's mini program, in which customers sign their contracts. */
  mallProgramUrl: address(env.VITE_MALL_PROGRAM_URL),
  /** Where suppliers take on what they are asked for. */
  supplierPortalUrl: address(env.VITE_SUPPLIER_PORTAL_URL),
  /** Where materials of one supplier are ordered, outside the app. */
  kovaOrderingUrl: address(env.VITE_KOVA_ORDERING_URL),
  popupScenarioCode: { HOME: '1218278270409699341' },
  /** What the content tab shows. */
  contentPage: { id: '1780771745406447618', category: 'custom_decoration_home' },
  /** How the phones' stores know the app. */
  stores: {
    iosBundleId: env.VITE_IOS_BUNDLE_ID ?? '',
    appStoreId: env.VITE_APP_STORE_ID ?? '',
    appGalleryId: env.VITE_APP_GALLERY_ID ?? '',
    androidPackage: env.VITE_ANDROID_PACKAGE ?? '',
  },
  /** Written on photos of a company that has no name in the system. */
  companyName: env.VITE_COMPANY_NAME ?? '',
  /** The line at the foot of the download page. */
  publisher: env.VITE_PUBLISHER ?? '',
})
