import { inject, provide, type InjectionKey } from 'vue'
import type { Customer } from '@/api/customer'
import type { ProjectInfo } from '@/api/project'
import type { DataScope } from '@/api/tenant'
import type { HouseInfo } from './houseInfo'

/** How the site is shown: "B" in full, "Z" without ways to change it, "G" with its drawings only. */
export type SitePlatform = 'B' | 'Z' | 'G'

/** Whether it is known what the user may do with the record. */
export interface RightsState {
  readonly state: 'loading' | 'error' | 'ready'
  /** Asks again unless it is; answers whether it is then and the user is still here. */
  ensure: () => Promise<boolean>
}

/** What the site's page and the customer's page provide alike, for the panels that both have. */
export interface RecordContext {
  /** As the permission codes call the two: a site is a "project", a customer a "service". */
  readonly from: 'project' | 'service'
  readonly customerId: string
  /** Empty on the customer's page. */
  readonly projectId: string
  /** The customer's site, once the project has been launched. */
  readonly project?: ProjectInfo
  readonly house: HouseInfo
  /** Masked with "*" until it has been revealed. */
  readonly customerTel: string
  readonly customerName: string
  /** The store of the customer; empty until it is known. */
  readonly shopId: string
  /** The data scope that the record was opened in; empty when it could not be learnt, and then nothing is allowed. */
  readonly tableType: DataScope | ''
  readonly platform: SitePlatform
  /** False on a page that only shows the record. */
  readonly operable: boolean
  /** Framed by the office's console: nobody calls, approves or signs there. */
  readonly inConsole?: boolean
  /** Anybody who walks past the console's data screen can read it: workers' phone numbers are left out. */
  readonly isPublic?: boolean
  /** Whether the user holds the action ("acceptance", "editName" …) in the record's data scope. */
  can: (action: string) => boolean
  /** Left out where the user may only read. */
  readonly rights?: RightsState
  /** The customer reads it, and sees only what is meant for customers. */
  readonly forCustomer?: boolean
  /** Loads the record anew. */
  reload: () => Promise<unknown>
}

/** What the site page provides to its panels and operations. */
export interface SiteContext extends RecordContext {
  readonly project: ProjectInfo
  /** Loads the construction nodes anew. */
  reloadNodes: () => Promise<unknown>
}

/** What the customer page provides to its panels and operations. */
export interface CustomerContext extends RecordContext {
  readonly customer: Customer
}

const recordKey: InjectionKey<RecordContext> = Symbol('record')

export const provideRecordContext = (context: RecordContext) => provide(recordKey, context)

/** What one of the two pages provides to its own components, and with it what both provide to the panels. */
function contextOf<Context extends RecordContext>(page: string) {
  const key: InjectionKey<Context> = Symbol(page)
  return {
    provide(context: Context) {
      provide(key, context)
      provideRecordContext(context)
    },
    use() {
      const context = inject(key)
      if (!context) throw new Error(`This component belongs to the ${page} page`)
      return context
    },
  }
}

export const { provide: provideSiteContext, use: useSiteContext } = contextOf<SiteContext>('site')
export const { provide: provideCustomerContext, use: useCustomerContext } = contextOf<CustomerContext>('customer')

export function useRecordContext() {
  const context = inject(recordKey)
  if (!context) throw new Error('useRecordContext is for panels of the site page and the customer page')
  return context
}

/** For pieces that also stand on pages which provide no record. */
export const useInConsole = () => !!inject(recordKey, undefined)?.inConsole
export const useRightsState = () => inject(recordKey, undefined)?.rights
