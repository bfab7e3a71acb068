/*
 * Loads one dictionary without waiting for it, and returns a lookup that gives undefined while no
 * entry matches.
 */
import { useDictionaries } from '@/composables/forms/useDictionaries'

const SPACE_TYPE = 'root_erp_quotation_space_type'

/** What the types of rooms are called. */
export function useSpaceTypes() {
  const { load, dictionary } = useDictionaries([SPACE_TYPE])
  void load()
  return ({ spaceType }: { spaceType?: string }) =>
    dictionary(SPACE_TYPE).find(({ value }) => value === spaceType)?.label
}
