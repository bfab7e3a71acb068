import { computed, reactive, ref, watch, type Ref } from 'vue'
import { decodeUriFully } from '@/core/format'

interface SelectionOptions<Item> {
  /** One entry at a time: choosing another replaces it. */
  single?: boolean
  /** Ids joined by ",": chosen from the start, each as soon as its record is there. */
  preselected?: string
  /** All records that are loaded; needed for preselected ones. */
  records?: () => Item[]
}

/** What the user has chosen on a picker page, in the order of choosing. Whether a row is checked follows from it. */
export function useSelection<Item extends { id: string }>(options: SelectionOptions<Item> = {}) {
  const { single = false, preselected, records = () => [] } = options
  const chosen = ref([]) as Ref<Item[]>
  const ids = computed(() => new Set(chosen.value.map(({ id }) => id)))

  const add = (item: Item) => (chosen.value = single ? [item] : [...chosen.value, item])
  const remove = ({ id }: Item) => (chosen.value = chosen.value.filter((entry) => entry.id !== id))

  const awaited = new Set(decodeUriFully(preselected).split(',').filter(Boolean))
  if (awaited.size) {
    const takeIn = (items: Item[]) => items.filter(({ id }) => awaited.delete(id) && !ids.value.has(id)).forEach(add)
    watch(records, takeIn, { immediate: true })
  }

  return reactive({
    chosen,
    has: ({ id }: { id: string }) => ids.value.has(id),
    toggle: (item: Item) => void (ids.value.has(item.id) ? remove(item) : add(item)),
    /** For lists where a single choice is changed, but not taken back, by a tap. */
    choose: (item: Item) => void (ids.value.has(item.id) && !single ? remove(item) : add(item)),
  })
}
