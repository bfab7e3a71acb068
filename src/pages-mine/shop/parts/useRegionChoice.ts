import { reactive, ref, type Ref } from 'vue'
import { apiRegionSelectRegionListByParentId, type Region } from '@/api/tenant'
import type { AddressComponent } from '@/core/location'

export interface RegionOption {
  value: string
  label: string
  id: string
  /** Missing when nothing lies below the region; empty until it has been asked for. */
  children?: RegionOption[]
}

const CHINA = '1'
const CODE_LENGTH = 12
/** Digits of the town code that name the province, the city, the district and the township. */
const LEVELS = [2, 4, 6, 10]

const text = (part: string | [] | undefined) => (typeof part === 'string' ? part : '')

export const regionCodes = (townCode: string) =>
  LEVELS.map((digits) => townCode.slice(0, digits).padEnd(CODE_LENGTH, '0'))

async function childrenOf(parentId: string): Promise<RegionOption[]> {
  const reply = await apiRegionSelectRegionListByParentId({ parentId }).catch(() => null)
  const regions: Region[] = (reply?.status && reply.data) || []
  return regions.map(({ code, name, id }) => ({ value: code, label: name, id, children: [] }))
}

/** The region around which stores are shown: that of the phone's position, until another one is chosen. */
export function useRegionChoice() {
  const options = ref([]) as Ref<RegionOption[]>
  /** Code of the innermost region. */
  const value = ref('')
  const label = ref('')

  /** Lists what lies below a region. True when that turns out to be nothing. */
  async function open(option: RegionOption) {
    if (!option.children || option.children.length) return false
    const children = await childrenOf(option.id)
    if (children.length) option.children = children
    else delete option.children
    return !children.length
  }

  /** Lists the provinces, and each level down to the region of the address when it is known. */
  async function start(address?: AddressComponent) {
    options.value = await childrenOf(CHINA)
    if (!address) return
    label.value = [address.city, address.district, address.township].map(text).join('')
    let level: RegionOption[] | undefined = options.value
    for (const code of regionCodes(text(address.towncode))) {
      const option: RegionOption | undefined = level?.find((entry) => entry.value === code)
      if (!option) return
      value.value = code
      await open(option)
      level = option.children
    }
  }

  return reactive({ options, value, label, open, start })
}
