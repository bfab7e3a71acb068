import { computed, reactive, shallowRef } from 'vue'
import type { Material } from '@/api/material'
import type { SchemeCombo } from '@/api/quotation'

/** A material as its card marks it. */
export interface OfferedMaterial extends Material {
  add?: boolean
  _remark?: string
}

/** Where a material was found: in a template, perhaps that of a package, or in the catalogue. */
export interface Source {
  templateId?: string
  combo?: SchemeCombo
}

export interface ChosenMaterial extends Source {
  material: OfferedMaterial
}

/** What the user has chosen, whatever is searched for and in whichever list. */
export function useMaterialChoice({ single }: { single: boolean }) {
  const seen = new Map<string, OfferedMaterial>()
  const chosen = shallowRef<ChosenMaterial[]>([])

  return {
    chosen: computed(() => chosen.value),
    /** There is one record of each material, however often it is listed. */
    recordOf(material: Material): OfferedMaterial {
      if (!seen.has(material.id)) seen.set(material.id, reactive(material))
      return seen.get(material.id)!
    },
    toggle(id: string, source: Source) {
      const material = seen.get(id)!
      const others = chosen.value.filter((entry) => entry.material !== material)
      const wasChosen = others.length < chosen.value.length
      const kept = single ? [] : others
      for (const entry of others) entry.material.add = !single
      material.add = !wasChosen
      chosen.value = wasChosen ? others : [...kept, { ...source, material }]
    },
  }
}
