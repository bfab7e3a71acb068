import { ref } from 'vue'
import type { CustomerContract } from '@/api/contract'
import type { DataScope } from '@/api/tenant'
import { withOverlay } from '@/core/feedback'
import { currentPage, type PageParams } from '@/core/navigation'
import type { ListKey } from '../lists/listScopes'
import { isAllowed } from './dataScope'
import type { SwitchControl } from './useSwitchControl'

/** The record that actions are offered for, as they see it. */
export interface ActionTarget {
  readonly id: string
  /** Empty when the user's data scope could not be learnt: then nothing is allowed. */
  readonly tableType: DataScope | ''
  /** Go to every form that is opened for the record. */
  readonly params: PageParams
  /** An action has changed the record. */
  changed: () => unknown
}

/** What the tests of a tap can ask and do. */
export interface Tap {
  /** The user holds the right, and the record's state allows the action. */
  readonly isPermitted: boolean
  /** The company forbids the action for this record. */
  isSwitchedOff: () => Promise<boolean>
  closeSheet: () => void
  warnOfChangeOrders: WarnOfChangeOrders
}

/** Shows the change orders that are in force; what was held back runs when the user insists. */
export type WarnOfChangeOrders = (orders: CustomerContract[], customerName: string, heldBack: () => unknown) => unknown

/** Answers whether a tap goes on; whoever says no has told the user why. */
export type Guard<Target> = (target: Target, action: Action<Target>, tap: Tap) => boolean | Promise<boolean>

export interface Action<Target> {
  /** The label, by which the company's switches know the action too. */
  name: string
  icon?: string
  /** The last part of its permission code; without one nobody is refused. */
  permission?: string
  /** Left out, every record has the action. */
  visible?: (target: Target) => boolean
  /** Left out, the record's state never locks the action. */
  enabled?: (target: Target) => boolean
  /** The tests of a tap, in their order. */
  guards: Guard<Target>[]
  run: (target: Target, tap: Tap) => unknown
}

interface RecordActions<Target extends ActionTarget> {
  list: ListKey
  table: Action<Target>[]
  /** Read anew whenever the actions are drawn or tapped. */
  target: () => Target
  /** Left out where the company can forbid nothing. */
  switches?: SwitchControl
  /** So many actions stand beside the record, the others wait in the sheet. */
  inSight?: number
}

/** The actions of a table as one record has them, and what a tap on them does. */
export function useRecordActions<Target extends ActionTarget>(options: RecordActions<Target>) {
  const { list, table, target: getTarget, switches, inSight = 4 } = options
  const isSheetOpen = ref(false)
  let isBusy = false

  const shown = () => {
    const target = getTarget()
    return table.filter(({ visible }) => visible?.(target) ?? true)
  }

  const isPermitted = (target: Target, { permission, enabled }: Action<Target>) =>
    isAllowed(list, target.tableType, permission) && (enabled?.(target) ?? true)

  async function learnSwitches(id: string) {
    await switches?.initConfig()
    await switches?.loadRowDisabledStatus(id)
  }

  async function isSwitchedOff({ id }: Target, { name }: Action<Target>) {
    if (!switches) return false
    const { initialized, rowDisabledMap, isButtonControlled, checkButtonDisabled } = switches
    const isKnown = initialized.value && (!isButtonControlled(name) || !!rowDisabledMap.value[id])
    if (!isKnown) await withOverlay(() => learnSwitches(id))
    return checkButtonDisabled(id, name)
  }

  async function tap(action: Action<Target>, warnOfChangeOrders: WarnOfChangeOrders) {
    if (isBusy) return
    isBusy = true
    const page = currentPage()
    try {
      const target = getTarget()
      const asked: Tap = {
        isPermitted: isPermitted(target, action),
        isSwitchedOff: () => isSwitchedOff(target, action),
        closeSheet: () => (isSheetOpen.value = false),
        warnOfChangeOrders,
      }
      for (const guard of action.guards) {
        // Who has gone elsewhere meanwhile waits for nothing here.
        if (!(await guard(target, action, asked)) || currentPage() !== page) return
      }
      await action.run(target, asked)
    } finally {
      isBusy = false
    }
  }

  async function openSheet() {
    await withOverlay(() => learnSwitches(getTarget().id))
    isSheetOpen.value = true
  }

  return {
    isSheetOpen,
    hasSheet: table.length > inSight,
    openSheet,
    tap,
    inSight: () => shown().slice(0, inSight),
    inSheet: () => shown().slice(inSight),
    /** Drawn greyed; a tap still tells why. */
    isPale(action: Action<Target>) {
      const target = getTarget()
      return !isPermitted(target, action) || !!switches?.checkButtonDisabled(target.id, action.name)
    },
  }
}

export type Actions<Target extends ActionTarget> = ReturnType<typeof useRecordActions<Target>>
