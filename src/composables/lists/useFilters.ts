import { computed, reactive, ref } from 'vue'
import { apiCustomerTagEnabledList } from '@/api/customer'
import type { DictItem, EnumItem } from '@/api/dictionary'
import { useAppStore } from '@/stores/appState'
import type { KitOption, ScreenOptionGroup } from '@/core/kit'

type Choice = KitOption['value']
type Value = ScreenOptionGroup['value']

/** A group of choices by which a list is filtered. */
export interface FilterGroup {
  /** The field of the list's query that it fills. */
  key: string
  label: string
  multiple?: boolean
  source: { dict: string } | { enum: string } | { tags: 'customer' } | { fixed: KitOption[] }
  /** Leaves out entries that only old records still have. */
  onlyOptional?: boolean
  visibleWhen?: () => boolean
  initial?: Choice
  /** The list does not count as filtered by this group. */
  discreet?: boolean
}

/** Groups from different pages spell one value as text, number or boolean. */
const same = (one: unknown, other: unknown) => String(one) === String(other)
const FLAGS: Partial<Record<string, boolean>> = { true: true, false: false }
const toField = (value: Value) => (typeof value === 'string' ? (FLAGS[value] ?? value) : value)
/** The choice `false` is a choice. */
const isSet = (value: Value) => (Array.isArray(value) ? value.length > 0 : (value ?? '') !== '')

const fromDictionary = (items: DictItem[] = [], onlyOptional = false) =>
  items.filter(({ isOptional }) => !onlyOptional || isOptional).map(({ label, value }) => ({ label, value }))
const fromEnumeration = (items: EnumItem[]) =>
  [...items.filter(({ name }) => name === 'ALL'), ...items.filter(({ name }) => name !== 'ALL')].map(
    ({ name, desc }) => ({ label: desc, value: name }),
  )

/** The filters of a list, declared as groups: their drawer, their fields of the query and presets from other pages. */
export function useFilters(schema: FilterGroup[]) {
  const app = useAppStore()
  const empty = ({ multiple, initial }: FilterGroup): Value => initial ?? (multiple ? [] : null)
  const initial = () => Object.fromEntries(schema.map((group) => [group.key, empty(group)]))
  const chosen = ref<Record<string, Value>>(initial())
  const options = ref<Record<string, KitOption[]>>({})
  const isOpen = ref(false)
  const openings = ref(0)

  const shown = computed(() => schema.filter(({ visibleWhen }) => visibleWhen?.() ?? true))

  /** A copy for each opening: what is marked in the drawer counts once it is confirmed. */
  const groups = computed<ScreenOptionGroup[]>(() => {
    void openings.value
    return shown.value.map(({ key, label, multiple }) => {
      const offered = options.value[key] ?? []
      const asOffered = (value: Choice) => offered.find((option) => same(option.value, value))?.value ?? value
      const value = chosen.value[key] ?? null
      return {
        key,
        label,
        multiple,
        options: offered,
        value: Array.isArray(value) ? value.map(asOffered) : value === null ? null : asOffered(value),
      }
    })
  })

  /** A source that can't be read leaves its group without choices. */
  async function loadOptions() {
    const types = schema.flatMap(({ source }) => ('dict' in source ? source.dict : []))
    const dictionaries = types.length ? app.getDecorDictMap(types).catch(() => null) : null
    const load = async ({ source, onlyOptional }: FilterGroup): Promise<KitOption[]> => {
      if ('fixed' in source) return source.fixed
      if ('dict' in source) return fromDictionary((await dictionaries)?.[source.dict], onlyOptional)
      if ('enum' in source) return fromEnumeration(await app.getDictEnums(source.enum, true))
      const tags = await apiCustomerTagEnabledList()
      return ((tags.status && tags.data) || []).map(({ id, name }) => ({ label: name, value: id }))
    }
    const loaded = await Promise.all(schema.map((group) => load(group).catch(() => [])))
    options.value = Object.fromEntries(schema.map(({ key }, index) => [key, loaded[index]!]))
  }
  void loadOptions()

  return reactive({
    isOpen,
    groups,
    show(open: boolean) {
      if (open) openings.value++
      isOpen.value = open
    },
    /** Takes over what the drawer hands back. */
    confirm(confirmed: ScreenOptionGroup[]) {
      for (const { key, value } of confirmed) chosen.value[key] = value
    },
    reset: () => void (chosen.value = initial()),
    /** Takes over the fields that another page has put into this page's address. */
    applyPreset(query: Partial<Record<string, string>>) {
      for (const { key, multiple } of schema) {
        const text = query[key]
        if (text) chosen.value[key] = multiple ? text.split(',') : text
      }
    },
    /** The fields of the list's query; groups that don't apply are sent empty. */
    toQuery: () =>
      Object.fromEntries(
        schema.map((group) => [group.key, shown.value.includes(group) ? toField(chosen.value[group.key]) : '']),
      ),
    isActive: () => shown.value.some(({ key, discreet }) => !discreet && isSet(chosen.value[key])),
  })
}
