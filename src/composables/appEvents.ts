import { onUnmounted } from 'vue'
import { createEventBus } from '@/core/eventBus'

/** The events by which pages tell each other about changes, with what each carries. */
export interface AppEvents {
  /** The workbench loads its counters and lists anew. */
  appLaunch: void
  updateCollectLList: void
}

const bus = createEventBus<AppEvents>()

export const emitAppEvent = bus.emit
export const onAppEvent = bus.on

/** Listens for as long as the component lives. */
export function useAppEvent<Name extends keyof AppEvents>(name: Name, handler: (payload: AppEvents[Name]) => void) {
  onUnmounted(bus.on(name, handler))
}
