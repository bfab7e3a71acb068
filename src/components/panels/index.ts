import type { Component } from 'vue'
import { codeFile } from '@/composables/page/useCode'

const files = import.meta.glob<{ default: Component }>('./**/index.vue')

/** The panels of sites and customers. Each lies in a folder that is called like the tab, tag or view that shows it. */
export const panels = Object.fromEntries(
  Object.entries(files).map(([path, load]) => [path.slice('./'.length, -'/index.vue'.length), codeFile(load)]),
)

/** Lets a panel's code come along with the page's, instead of waiting for the record. */
export const fetchEarly = (name: string) => void Promise.resolve(panels[name]?.()).catch(() => {})
