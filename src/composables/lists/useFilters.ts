import { computed, reactive, ref, watch } from 'vue'
import type { DictItem, EnumItem } from '@/api/dictionary'
import { endOfDay } from '@/core/date'
import type { FilterValue, KitOption, NamedEntry, ScreenOptionGroup } from '@/core/kit'
import { useAppStore } from '@/stores/appState'

type Choice = KitOption['value']

/** What may be chosen in a group: choices from somewhere, a stretch of days, or records that are picked on a page. */
export type FilterSource =
  | { dict: string }
  | { enum: string }
  | { fixed: KitOption[] }
  | { load: () => Promise<KitOption[]> }
  /** The fields for the first and the last day; `exact` leaves the last one at its first moment. */
  | { days: [start: string, end: string]; exact?: boolean }
  /** By their ids, unless the server knows them by their names. */
  | { pick: 'people' | 'departments'; by?: 'name' }

/** A group of choices by which a list is filtered. */
export interface FilterGroup {
  /** The field of the list's query that it fills. */
  key: string
  label: string
  multiple?: boolean
  source: FilterSource
  /** Leaves out entries that only old records still have. */
  onlyOptional?: boolean
  /** Given the tabs that are chosen over the list. */
  visibleWhen?: (tabs: Record<string, unknown>) => boolean
  /** Shown only while these other groups have these values. */
  needs?: Record<string, Choice>
  initial?: FilterValue
  /** One of the choices always holds: this one unless the user wants another. */
  fallback?: Choice
  /** Lets more records in rather than fewer: the list does not count as filtered by this group. */
  widens?: boolean
  /** Out of sight it falls back to its initial value. */
  fleeting?: boolean
}

/** Groups from different pages spell one value as text, number or boolean. */
const same = (one: unknown, other: unknown) => String(one) === String(other)
const FLAGS: Partial<Record<string, boolean>> = { true: true, false: false }
/** The choice `false` is a choice. */
const isSet = (value?: FilterValue) => (Array.isArray(value) ? value.length > 0 : (value ?? '') !== '')

const fromDictionary = (items: DictItem[] = [], onlyOptional = false) =>
  items.filter(({ isOptional }) => !onlyOptional || isOptional).map(({ label, value }) => ({ label, value }))
const fromEnumeration = (items: EnumItem[]) =>
  [...items.filter(({ name }) => name === 'ALL'), ...items.filter(({ name }) => name !== 'ALL')].map(
    ({ name, desc }) => ({ label: desc, value: name }),
  )

const kindOf = (source: FilterSource): ScreenOptionGroup['kind'] =>
  'days' in source ? 'days' : 'pick' in source ? source.pick : undefined

/** The fields of the query that a group fills. */
function fieldsOf({ key, source, multiple }: FilterGroup, value: FilterValue = null) {
  if ('days' in source) {
    const [start, end] = (value ?? []) as number[]
    return start && end ? { [source.days[0]]: start, [source.days[1]]: source.exact ? end : endOfDay(end) } : {}
  }
  if ('pick' in source) {
    const picked = ((value ?? []) as NamedEntry[]).map((entry) => entry[source.by ?? 'id'])
    return picked.length ? { [key]: multiple ? picked : picked[0] } : {}
  }
  return { [key]: typeof value === 'string' ? (FLAGS[value] ?? value) : value }
}

/** The filters of a list, declared as groups: their drawer, their fields of the query and presets from other pages. */
export function useFilters(schema: FilterGroup[], tabs: () => Record<string, unknown> = () => ({})) {
  const app = useAppStore()
  const empty = ({ multiple, initial, fallback }: FilterGroup): FilterValue =>
    initial ?? (multiple ? [] : (fallback ?? null))
  const initial = () => Object.fromEntries(schema.map((group) => [group.key, empty(group)]))
  const chosen = ref<Record<string, FilterValue>>(initial())
  /** Of the groups whose source has been read. */
  const options = ref<Partial<Record<string, KitOption[]>>>({})
  const isOpen = ref(false)
  const openings = ref(0)

  const shown = computed(() => schema.filter(({ visibleWhen }) => visibleWhen?.(tabs()) ?? true))

  watch(shown, (groups) => {
    for (const group of schema) if (group.fleeting && !groups.includes(group)) chosen.value[group.key] = empty(group)
  })

  /** A copy for each opening: what is marked in the drawer counts once it is confirmed. */
  const groups = computed<ScreenOptionGroup[]>(() => {
    void openings.value
    return shown.value.map(({ key, label, multiple, needs, fallback, source }) => {
      const offered = options.value[key]
      const asOffered = (value: Choice) => offered?.find((option) => same(option.value, value))?.value ?? value
      const value = chosen.value[key] ?? null
      const kind = kindOf(source)
      const marked = Array.isArray(value)
        ? (value as Choice[]).map(asOffered)
        : value === null
          ? null
          : asOffered(value)
      return { key, label, kind, multiple, needs, fallback, options: offered, value: kind ? value : marked }
    })
  })

  let hasGaps = false
  /** A source that can't be read leaves its group without choices for a while. */
  async function loadOptions() {
    hasGaps = false
    const types = schema.flatMap(({ source }) => ('dict' in source ? source.dict : []))
    const dictionaries = types.length ? app.getDecorDictMap(types).catch(() => null) : null
    const load = async ({ source, onlyOptional }: FilterGroup): Promise<KitOption[] | null> => {
      if ('fixed' in source) return source.fixed
      if ('load' in source) return source.load()
      if ('dict' in source) {
        const known = await dictionaries
        return known && fromDictionary(known[source.dict], onlyOptional)
      }
      if ('enum' in source) return fromEnumeration(await app.getDictEnums(source.enum, true))
      return []
    }
    const loaded = await Promise.all(schema.map((group) => load(group).catch(() => null)))
    hasGaps = loaded.includes(null)
    options.value = Object.fromEntries(schema.map(({ key }, index) => [key, loaded[index] ?? undefined]))
  }
  void loadOptions()

  return reactive({
    isOpen,
    groups,
    /** Asks again for what could not be read. */
    complete: () => hasGaps && void loadOptions(),
    show(open: boolean) {
      if (open) openings.value++
      isOpen.value = open
    },
    /** Takes over what the drawer hands back. */
    confirm(confirmed: ScreenOptionGroup[]) {
      for (const { key, value = null } of confirmed) chosen.value[key] = value
    },
    reset() {
      chosen.value = initial()
    },
    /** Takes over the fields that another page has put into this page's address. */
    applyPreset(query: Partial<Record<string, string>>) {
      for (const { key, multiple, source, needs } of schema) {
        const text = query[key]
        if ('days' in source) {
          const days = source.days.map((field) => Number(query[field]))
          if (days.every(Boolean)) chosen.value[key] = days
        } else if (text) Object.assign(chosen.value, needs, { [key]: multiple ? text.split(',') : text })
      }
    },
    /** The fields of the list's query; groups that don't apply are sent empty. */
    toQuery: (): Record<string, unknown> =>
      Object.assign(
        {},
        ...schema.map((group) =>
          fieldsOf(group, shown.value.includes(group) ? chosen.value[group.key] : kindOf(group.source) ? null : ''),
        ),
      ),
    isActive: () =>
      shown.value.some(({ key, widens, fallback }) => {
        const value = chosen.value[key]
        return !widens && isSet(value) && value !== fallback
      }),
  })
}
