import { shallowRef } from 'vue'
import type { DictItem } from '@/api/dictionary'
import type { KitOption } from '@/core/kit'
import { useAppStore } from '@/stores/appState'
import { useRecovery } from '../page/useRecovery'

const isEnumeration = (type: string) => type.endsWith('Enum')

/** The options that a form takes from the company's dictionaries and from the server's enumerations. */
export function useDictionaries(types: string[] = []) {
  const store = useAppStore()
  const entries = shallowRef<Partial<Record<string, DictItem[]>>>({})
  let isMissing = false

  async function readDictionaries() {
    const own = types.filter((type) => !isEnumeration(type))
    return own.length ? await store.getDecorDictMap(own).catch(() => null) : {}
  }

  async function readEnumeration(type: string) {
    const items = await store.getDictEnums(type).catch(() => null)
    return items && { [type]: items.map(({ name, value, desc }) => ({ value: name, code: value, label: desc })) }
  }

  /** Answers whether they could be had. */
  async function load() {
    const found = await Promise.all([readDictionaries(), ...types.filter(isEnumeration).map(readEnumeration)])
    entries.value = Object.assign({}, entries.value, ...found)
    isMissing = found.includes(null)
    return !isMissing
  }
  useRecovery(() => isMissing, load)

  return { load, dictionary: (type: string) => entries.value[type] ?? [] }
}

/** An enumeration for records that name its entries by their values; others do so by the names. */
export const byValue = (items: DictItem[]): KitOption<string>[] =>
  items.map(({ label, value, code = value }) => ({ label, value: String(code) }))

/** What may still be chosen, and with it what has been: that may be a thing of the past, or of the second level. */
export const offered = (items: DictItem[], chosen?: string): DictItem[] =>
  items.flatMap((item) => [
    ...(item.isOptional || item.value === chosen ? [item] : []),
    ...(item.children ?? [])
      .filter(({ value }) => value === chosen)
      .map((child) => ({ ...child, label: `${item.label}-${child.label}` })),
  ])
