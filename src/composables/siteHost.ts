import { inject, provide, type InjectionKey } from 'vue'
import type { ProjectInfo } from '@/api/project'
import type { DataScope } from '@/api/tenant'

/** How the site is shown: "B" in full, "Z" without ways to change it, "G" with its drawings only. */
export type SitePlatform = 'B' | 'Z' | 'G'

/** What the site page provides to its panels and operations. */
export interface SiteHost {
  readonly project: ProjectInfo
  /** The store of the site's customer; empty until it is known. */
  readonly shopId: string
  /** The data scope that the site was opened in; empty when it could not be learnt, and then nothing is allowed. */
  readonly tableType: DataScope | ''
  readonly platform: SitePlatform
  /** False on a page that only shows the site. */
  readonly operable: boolean
  /** Whether the user holds the action ("acceptance", "editName" …) in the site's data scope. */
  can: (action: string) => boolean
  /** Loads the site's record anew. */
  reload: () => Promise<unknown>
  /** Loads the construction nodes anew. */
  reloadNodes: () => Promise<unknown>
}

const hostKey: InjectionKey<SiteHost> = Symbol('site')

export const provideSiteHost = (host: SiteHost) => provide(hostKey, host)

export function useSiteHost() {
  const host = inject(hostKey)
  if (!host) throw new Error('useSiteHost is for components of the site page')
  return host
}
