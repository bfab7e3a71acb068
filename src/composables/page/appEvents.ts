import { onUnmounted } from 'vue'
import type { PickedTask } from '@/core/plan/types'
import { createEventBus } from '@/core/eventBus'
import type { Building } from '@/api/canvassing'
import type { Customer } from '@/api/customer'
import type { ReturnDetailResult } from '@/api/materialReturn'
import type { NamedEntry } from '@/core/kit'
import type { Supplier } from '@/api/purchaseOrder'
import type { CustomerMaterialOrderItem } from '@/api/saleOrder'
import type { ChosenMaterial, ChosenPlace, PickedDepartment, PickedPerson } from '@/api/picked'

/** The events by which pages tell each other about changes, with what each carries. */
export interface AppEvents {
  /** The workbench loads its counters and lists anew. */
  appLaunch: void
  updateCollectLList: void
  /** A to-do of the construction plan is done: its task id. */
  finish_task: string
  /** The user's to-dos have changed. */
  'fresh-todo': void

  // Lists and records of customers and sites.
  refresh_list: void
  updateServiceList: void
  updateCustomerInfo: void
  /** Somebody has paid, asked for money or been asked for it. */
  updatePayRecordsList: void
  /** A talk with a customer or a lead was noted. */
  updateFollowRecordsList: void
  refreshPotential: void
  'edit-project-member': void
  /** Drawings were filed for a customer. */
  updateDrawingList: void
  /** A contract or a quotation was filed. */
  updateContractQuotation: void
  updateCustomerImportantFile: void
  /** What everybody who serves a customer should know has changed. */
  PrecautionsRefresh: void

  // The site page: which tab it shows, and what its panels load anew.
  setCurrentTab: string | { name: string; tag?: string }
  setTagCodes: string
  refreshTaskList: void
  BroadcastRefresh: void
  AcceptanceRefresh: void
  InspectionRefresh: void
  RectificationRefresh: void
  RectificationFinish: void
  PenaltyTicketRefresh: void
  SuspendResumeRefresh: void
  /** The user has clocked in at a site. */
  CheckInRefresh: void
  /** A problem that was seen through a camera has been followed up. */
  'update-list': void
  /** One has been reported, or followed up by a form, and the user is back from there: the site's id. */
  'router-back': string

  // What a customer selects and orders, and what a site does.
  /** Materials have been added to several spaces of an owner's selection. */
  addMaterialToSpace: void
  /** An order of main materials has changed, or what of it has come or goes back. */
  'update-main-material-edit': void
  /** One of auxiliary materials has. */
  updateBlankingRecords: void

  // Content for customers: its lists show who has read and marked what.
  refresh_decoration_list: void
  refresh_decoration_encyclopedia_list: void
  fresh_global_list: void

  // Canvassing door to door.
  'update-floor-list': void
  'update-door-record': void
  'fresh-building-list': void
  'init-house-list': void
  /** New buildings, and one that has been changed, for the estate that is being filled in. */
  'building-add-callback': Building[]
  'building-edit-callback': Building

  // Approvals.
  refresh_audit_flow_detail: void
  refresh_audit_flow_list: void

  // Answers of the picker pages. An opener may ask for the answer under a name of its own (`emitKey`).
  refresh_select_user_list: PickedPerson[]
  'choose-member': PickedPerson[]
  'select-supplier': Supplier
  /** What else of a customer's selection is to be ordered. */
  'CHOOSE-MATERIAL': CustomerMaterialOrderItem[]
  /** Auxiliary materials to be added to an order. */
  selectList: ChosenMaterial[]
  /** What of an order goes back. */
  DETAIL_CALLBACK: ReturnDetailResult
  /** Nodes and tasks of a site's plan. */
  'select-task-nodes': PickedTask[]
  refresh_select_dept_list: PickedDepartment[]
  select_dept: PickedDepartment[]
  /** The customer's id. */
  ChooseCustomerCallback: string
  'choose-map': ChosenPlace
  select_customer_list: NamedEntry[]
  select_potential_list: NamedEntry[]
  select_project_list: NamedEntry[]
  refresh_select_guide: NamedEntry[]
  /** A customer's demands have been saved, or the customer's file by the designer, on the way to a project. */
  projectInit: Pick<Customer, 'address' | 'region' | 'houseProjectName' | 'houseNum'> & { customerId: string }
  projectInit2: Customer
  /** How much there is to do for a customer has been corrected: the customer's id. */
  'personalized-construction-demand-update': string
  /** The customer's signature has been stored. */
  signatureConfirm: void
  /** Address of the picture chosen for a share poster. */
  CHANGE_THEME: string
}

const bus = createEventBus<AppEvents>()

export const emitAppEvent = bus.emit
export const onAppEvent = bus.on

type PlainEvent = { [Name in keyof AppEvents]: AppEvents[Name] extends void ? Name : never }[keyof AppEvents]

/** For a subject with many pages: a table of what can change, with the events by which it is heard of, to be called by all that change it. */
export const announcer =
  <Change extends string>(heardBy: Record<Change, readonly PlainEvent[]>) =>
  (changed: Change) => {
    for (const event of heardBy[changed]) bus.emit(event)
  }

/** Listens for as long as the component lives. */
export function useAppEvent<Name extends keyof AppEvents>(name: Name, handler: (payload: AppEvents[Name]) => void) {
  onUnmounted(bus.on(name, handler))
}
