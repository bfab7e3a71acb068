type Handler = (payload: never) => void

/** A bus over a map of event names and their payloads. */
export function createEventBus<Events>() {
  const handlers = new Map<keyof Events, Set<Handler>>()

  return {
    /** Answers the function that takes the handler off again. */
    on<Name extends keyof Events>(name: Name, handler: (payload: Events[Name]) => void) {
      const registered = handlers.get(name) ?? new Set()
      handlers.set(name, registered.add(handler))
      return () => void registered.delete(handler)
    },
    emit<Name extends keyof Events>(name: Name, ...payload: Events[Name] extends void ? [] : [Events[Name]]) {
      for (const handler of [...(handlers.get(name) ?? [])]) handler(payload[0] as never)
    },
  }
}
