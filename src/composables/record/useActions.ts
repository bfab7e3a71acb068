import { ref } from 'vue'
import { withOverlay } from '@/core/feedback'
import { showDenied } from './denied'
import type { SwitchControl } from './useSwitchControl'

/** What actions are told of the record that they are offered for. */
export interface ActionHost {
  readonly id: string
  /** Whether the user holds a permission in the record's data scope. */
  can: (permission: string) => boolean
  readonly switches: SwitchControl
}

/** Answers whether a tap goes on; whoever says no has told the user why. */
export type Guard<Host> = (host: Host, action: Action<Host>, closeSheet: () => void) => boolean | Promise<boolean>

export interface Action<Host> {
  /** The label, by which the company's switches know the action too. */
  name: string
  icon?: string
  /** The last part of its permission code; without one nobody is refused. */
  permission?: string
  /** Left out, every record has the action. */
  visible?: (host: Host) => boolean
  /** Left out, the record's state never locks the action. */
  enabled?: (host: Host) => boolean
  /** The tests of a tap, in their order. */
  guards: Guard<Host>[]
  run: (host: Host) => unknown
}

/** So many actions stand beside the record, the others wait in the sheet. */
const IN_SIGHT = 4

const isPermitted = <Host extends ActionHost>(host: Host, { permission = '', enabled }: Action<Host>) =>
  host.can(permission) && (enabled?.(host) ?? true)

async function learnSwitches({ id, switches }: ActionHost) {
  await switches.initConfig()
  await switches.loadRowDisabledStatus(id)
}

export async function notSwitchedOff<Host extends ActionHost>(host: Host, { name }: Action<Host>) {
  const { id, switches } = host
  const { initialized, rowDisabledMap, isButtonControlled } = switches
  const isKnown = initialized.value && (!isButtonControlled(name) || !!rowDisabledMap.value[id])
  if (!isKnown) await withOverlay(() => learnSwitches(host))
  return !switches.checkButtonDisabled(id, name)
}

export async function permitted<Host extends ActionHost>(host: Host, action: Action<Host>) {
  const allowed = isPermitted(host, action)
  if (!allowed) await showDenied()
  return allowed
}

export function leaveSheet(_host: unknown, _action: unknown, closeSheet: () => void) {
  closeSheet()
  return true
}

/** The actions of a table as one record has them, and what a tap on them does. */
export function useActions<Host extends ActionHost>(table: Action<Host>[], getHost: () => Host) {
  const isSheetOpen = ref(false)
  let isBusy = false

  const shown = () => {
    const host = getHost()
    return table.filter(({ visible }) => visible?.(host) ?? true)
  }

  async function tap(action: Action<Host>) {
    if (isBusy) return
    isBusy = true
    try {
      const host = getHost()
      for (const guard of action.guards) {
        if (!(await guard(host, action, () => (isSheetOpen.value = false)))) return
      }
      await action.run(host)
    } finally {
      isBusy = false
    }
  }

  async function openSheet() {
    await withOverlay(() => learnSwitches(getHost()))
    isSheetOpen.value = true
  }

  return {
    isSheetOpen,
    openSheet,
    tap,
    inSight: () => shown().slice(0, IN_SIGHT),
    inSheet: () => shown().slice(IN_SIGHT),
    /** Drawn greyed; a tap still tells why. */
    isPale(action: Action<Host>) {
      const host = getHost()
      return !isPermitted(host, action) || host.switches.checkButtonDisabled(host.id, action.name)
    },
  }
}

export type Actions<Host extends ActionHost> = ReturnType<typeof useActions<Host>>
