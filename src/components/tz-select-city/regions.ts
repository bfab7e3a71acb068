import { computed, reactive, ref, shallowReactive } from 'vue'
import {
  apiRegionSelectRegionById,
  apiRegionSelectRegionListByParentId as apiChildren,
  type Region,
} from '@/api/tenant'

/** A region as the picker hands it over; without one it has neither id nor code. */
export interface SelectedRegion extends Partial<Region> {
  parentIdsName: string
  level: number
  /** Ids from the country down to the region itself. */
  pidsList: string[]
  /** The names on the same way, run together. */
  selectedCity: string
  confirmType: '' | 'ok'
}

export const LEVELS = [
  { name: 'country', title: '选择国家' },
  { name: 'province', title: '选择省' },
  { name: 'city', title: '选择市' },
  { name: 'area', title: '选择区' },
  { name: 'street', title: '选择街道' },
]

const WORLD = '0'
const CHINA = '1'

const nothing = (): SelectedRegion => ({
  parentIdsName: '',
  level: 0,
  pidsList: [],
  selectedCity: '',
  confirmType: '',
})

const chosen = (region: Region, depth = Infinity): SelectedRegion => ({
  ...region,
  pidsList: region.parentIds?.split(',') ?? [],
  selectedCity: (region.parentIdsName ?? '').split('.').slice(0, depth).join(''),
  confirmType: '',
})

interface RegionOptions {
  /** The deepest level on offer. */
  deepest: () => number
  onlyChina: () => boolean
  /** Begins at the provinces; regions are then led to by their street's code, from which those above it follow. */
  withoutCountry?: () => boolean
}

/** Province, city, district and street of a street's code: two digits, four, six and ten, filled up with zeros. */
const codesTo = (streetCode: string) =>
  streetCode ? [2, 4, 6, 10].map((digits) => streetCode.slice(0, digits).padEnd(12, '0')) : []

/** The levels of the region picker with what is listed on each, and the region chosen so far. */
export function useRegions({ deepest, onlyChina, withoutCountry = () => false }: RegionOptions) {
  const entries = shallowReactive<Region[][]>(LEVELS.map(() => []))
  const level = ref(0)
  const choice = ref(nothing())
  const state = ref<'loading' | 'error' | 'ready'>('ready')
  /** Once the user or a stored region has led somewhere, the picker opens again as it was left. */
  let remembered = false
  /** How all of it stood before the taps that haven't been confirmed. */
  let before: { entries: Region[][]; level: number; choice: SelectedRegion; remembered: boolean } | undefined
  let latest = 0
  let retry = () => {}

  /** Lists the children of each parent, the first on the given level; the deepest level with any is shown. */
  async function load(from: number, parents: string[]) {
    const turn = ++latest
    retry = () => void load(from, parents)
    state.value = 'loading'
    const replies = await Promise.all(parents.map((parentId) => apiChildren({ parentId }).catch(() => null)))
    if (turn !== latest) return
    state.value = replies.every((reply) => reply?.status) ? 'ready' : 'error'
    replies.forEach((reply, index) => {
      const regions = (reply?.status && reply.data) || []
      entries[from + index] = !from && !index && onlyChina() ? regions.filter(({ id }) => id === CHINA) : regions
      if (regions.length) level.value = from + index
    })
  }

  async function startAtProvinces(streetCode: string) {
    const codes = codesTo(streetCode)
    remembered = codes.length > 0
    await load(1, [CHINA, ...codes.slice(0, -1)])
    const found = codes.flatMap((code, index) => entries[index + 1]!.find(({ id }) => id === code) ?? []).at(-1)
    if (found && !choice.value.id) choice.value = chosen(found)
  }

  function reset() {
    latest++
    remembered = false
    before = undefined
    choice.value = nothing()
    entries.forEach((_, index) => (entries[index] = []))
    level.value = 0
  }

  return reactive({
    entries,
    level,
    choice,
    state,
    /** The levels that can be gone back to. */
    tabs: computed(() => LEVELS.filter((_, index) => (index ? entries[index]!.length : !withoutCountry()))),
    showLevel: (name: string | number) => void (level.value = LEVELS.findIndex((entry) => entry.name === name)),
    retry: () => retry(),
    reset,

    /** Lists the first level, and every one down to the region when one is given. */
    async start(regionId = '') {
      if (remembered) return
      if (withoutCountry()) return startAtProvinces(regionId)
      const turn = ++latest
      state.value = 'loading'
      const reply = regionId ? await apiRegionSelectRegionById({ id: regionId }).catch(() => null) : null
      if (turn !== latest) return
      const region = reply?.status ? reply.data : null
      remembered = !!region
      if (region) choice.value = chosen(region, deepest() + 1)
      await load(0, [WORLD, ...choice.value.pidsList.slice(0, deepest())])
    },

    choose(region: Region) {
      before ??= { entries: [...entries], level: level.value, choice: choice.value, remembered }
      choice.value = chosen(region)
      if (level.value >= deepest()) return
      remembered = true
      for (let below = level.value + 1; below < LEVELS.length; below++) entries[below] = []
      void load(level.value + 1, [region.id])
    },

    confirm(): SelectedRegion {
      before = undefined
      return { ...choice.value, confirmType: 'ok' }
    },

    /** Takes back every tap since the last confirmation. */
    undo() {
      if (!before) return
      latest++
      state.value = 'ready'
      Object.assign(entries, before.entries)
      level.value = before.level
      choice.value = before.choice
      remembered = before.remembered
      before = undefined
    },
  })
}
