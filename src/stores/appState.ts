/*
 * Keeps what pages share in one Pinia store, above all the dictionaries fetched from the server.
 * Trees and enumerations are answered from memory once loaded; flat dictionaries go through a
 * stored record that is read at the start of each request and rewritten after each successful
 * reply. Names are looked up synchronously in the tree cache, so a type's tree has to be loaded
 * before its codes can be named. A refusal gives null for trees and flat dictionaries, but an
 * exception for enumerations.
 */
import { defineStore } from 'pinia'
import {
  apiDictEnums,
  apiDictSelectDictTreeByType,
  getDictHierarchyCacheList,
  selectDictMapByCon,
  type DictItem,
  type DictMap,
  type EnumItem,
} from '@/api/dictionary'
import { deepClone } from '@/core/clone'
import { asList } from '@/core/reply'
import { askOnce } from '@/core/session'
import { getStorageJson, setStorageJson } from '@/core/storage'

export const CUSTOMER_SOURCE = 'root_erp_customer_source'
export const CUSTOMER_BRAND = 'root_erp_custom_brand'

export interface FileParams {
  path: string
  name?: string
  suffix?: string
}

/**
 * Finds the whole item, not its label, by exact value; a missing list gives undefined.
 */
const labelOf = (items: DictItem[] = [], value = '') => items.find((item) => item.value === value)

/** Dictionaries, the parameters that one page hands to the next, and the rest of what pages share. */
export const useAppStore = defineStore('appState', {
  state: () => ({
    language: 'zh',
    loading: false,
    /** Flat dictionaries by type code, mirrored in the phone's storage. */
    dictMap: null as DictMap | null,
    /** Dictionary trees by type code; emptied at every launch. */
    decorDictMap: {} as DictMap | null,
    location: { latitude: 0, longitude: 0 },
    pageParams: {} as Record<string, unknown>,
    dictEnums: {} as Record<string, EnumItem[]>,
    fileParams: { path: '' } as FileParams,
  }),

  actions: {
    setLanguage(language: string) {
      this.language = language
    },
    setLoading(loading: boolean) {
      this.loading = loading
    },
    setDictMap(map: DictMap | null) {
      this.dictMap = map
    },
    setDecorDictMap(map: DictMap | null) {
      this.decorDictMap = map
    },
    setLocation(location: { latitude: number; longitude: number }) {
      this.location = location
    },
    /** Keeps the phone's position; the last known one stays when none can be had. */
    async getLocationCache() {
      const { getCurrentLocation } = await import('@/core/location')
      const { latitude, longitude } = await getCurrentLocation()
      // A latitude or longitude of zero counts as no position, so the stored location stays.
      if (latitude && longitude) this.setLocation({ latitude, longitude })
    },
    setFileParams(file: FileParams) {
      this.fileParams = file
    },

    /** Leaves a value for the next page, which takes it once. */
    setPageParams(key: string, value: unknown) {
      this.pageParams[key] = value
    },
    // Removes the value as it hands it over, so a second call gives undefined. The copy keeps the
    // receiving page from changing the sender's object.
    getPageParams<T>(key: string) {
      const value = deepClone(this.pageParams[key]) as T | undefined
      delete this.pageParams[key]
      return value
    },

    /** The trees of the types, asked for unless every one is known; null when the server refuses. */
    async getDecorDictMap(types: string[], force = false): Promise<DictMap | null> {
      const known = this.decorDictMap
      // An empty list counts as known, so a type without a tree is not asked for at each call.
      if (known && !force && types.every((type) => known[type])) {
        return deepClone(Object.fromEntries(types.map((type) => [type, known[type]!])))
      }
      // The key holds the types in their order, so simultaneous calls share a request only when
      // their lists are the same.
      const reply = await askOnce(`trees ${types}`, () => apiDictSelectDictTreeByType({ typeList: types }))
      if (!reply.status) return null
      const answered = types.map((type) => [
        type,
        asList(reply.data).find((node) => node.code === type)?.children ?? [],
      ])
      // Reads the map anew instead of using `known`: another reply may have been merged during the
      // wait. The result is then the whole cache, which can hold more types than were asked for.
      this.decorDictMap = { ...this.decorDictMap, ...Object.fromEntries(answered) }
      return deepClone(this.decorDictMap)
    },

    async getDictItemByCode(type: string, value: string) {
      if (!this.decorDictMap?.[type]) await this.getDecorDictMap([type])
      return this._getDictItemByCode(type, value)
    },

    /** From the cache alone. */
    _getDictItemByCode(type: string, value: string): DictItem | Partial<DictItem> | undefined {
      // A type that is not cached gives an empty object, a cached type without the value gives
      // undefined.
      const items = this.decorDictMap?.[type]
      return items ? labelOf(items, value) : {}
    },

    /** The text to show for a stored code, from the cache alone. */
    getDictItemName(type: string, value?: string | null): string {
      if (!value) return ''
      const items = this.decorDictMap?.[type] ?? []
      if (type === CUSTOMER_SOURCE) {
        // Sources are stored by the bare code of either level. '103001' is found among the
        // children of '103' and shown as both labels with a dash; a match on the upper level goes
        // first.
        const parent = items.find((item) => labelOf(item.children, value))
        const second = parent && `${parent.label}-${labelOf(parent.children, value)!.label}`
        return labelOf(items, value)?.label ?? second ?? ''
      }
      if (type === CUSTOMER_BRAND) {
        // Brands are stored as parent and child in one code: 'Q-A' gives both labels without a
        // dash between them, and 'Q' alone the parent's.
        const [parentCode, childCode] = value.split('-')
        const parent = labelOf(items, parentCode)
        return (parent?.label ?? '') + (labelOf(parent?.children, childCode)?.label ?? '')
      }
      return labelOf(items, value)?.label ?? ''
    },

    /** Nothing for one that the server doesn't list; fails when the server refuses. */
    async getDictEnums(name: string, force = false): Promise<EnumItem[]> {
      if (force || !this.dictEnums[name]) {
        const reply = await askOnce('enumerations', apiDictEnums)
        if (!reply.status) throw new Error(reply.message)
        // One reply brings all enumerations and replaces the former ones. A name that it lacks is
        // not noted, so the next call for it asks again.
        this.dictEnums = reply.data ?? {}
      }
      return deepClone(this.dictEnums[name] ?? [])
    },

    async selectDictMapByCon(query: { dictTypeList: string[] | string; restart?: boolean; anonymous?: boolean }) {
      const types = [query.dictTypeList].flat()
      const { restart = true, anonymous = false } = query
      return this.fetchFlatDictionaries(types, restart, (missing) => selectDictMapByCon(missing, anonymous))
    },

    async getDictHierarchyCacheList({ type, restart = true }: { type: string; restart?: boolean }) {
      return this.fetchFlatDictionaries([type], restart, async () => {
        const reply = await getDictHierarchyCacheList({ type })
        // The reply is a bare list; it is put under its type to merge like the other flat
        // dictionaries.
        return reply.status ? { ...reply, data: { [type]: reply.data ?? [] } } : reply
      })
    },

    async fetchFlatDictionaries(
      types: string[],
      restart: boolean,
      fetch: (missing: string[]) => ReturnType<typeof selectDictMapByCon>,
    ): Promise<DictMap | null> {
      // Storage is the source here, not memory: whatever the store held before is replaced, also
      // when nothing needs fetching.
      this.dictMap = getStorageJson<DictMap>('dictMap')
      // Unlike with trees, an empty list counts as missing and is fetched again.
      const missing = restart ? types : types.filter((type) => !this.dictMap?.[type]?.length)
      if (missing.length) {
        // A failed request ends like a refusal, with null, even if some of the types are stored.
        const reply = await fetch(missing).catch(() => null)
        if (!reply?.status) return null
        this.dictMap = { ...this.dictMap, ...reply.data }
        setStorageJson('dictMap', this.dictMap)
      }
      return Object.fromEntries(types.map((type) => [type, this.dictMap?.[type] ?? []]))
    },
  },
})
