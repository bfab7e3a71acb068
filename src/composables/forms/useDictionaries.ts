import { shallowRef } from 'vue'
import type { DictItem } from '@/api/dictionary'
import { useAppStore } from '@/stores/appState'

/** The options that a form takes from the company's dictionaries. */
export function useDictionaries(types: string[] = []) {
  const store = useAppStore()
  const entries = shallowRef<Partial<Record<string, DictItem[]>>>({})

  /** Answers whether they are there. */
  async function load() {
    const found = types.length ? await store.getDecorDictMap(types).catch(() => null) : {}
    if (found) entries.value = found
    return !!found
  }

  return { load, dictionary: (type: string) => entries.value[type] ?? [] }
}

/** What may still be chosen, and with it what has been: that may be a thing of the past, or of the second level. */
export const offered = (items: DictItem[], chosen?: string): DictItem[] =>
  items.flatMap((item) => [
    ...(item.isOptional || item.value === chosen ? [item] : []),
    ...(item.children ?? [])
      .filter(({ value }) => value === chosen)
      .map((child) => ({ ...child, label: `${item.label}-${child.label}` })),
  ])
