import type { Component } from 'vue'

const files = import.meta.glob<{ default: Component }>('./**/index.vue')

/** The panels of sites and customers. Each lies in a folder that is called like the tab, tag or view that shows it. */
export const panels = Object.fromEntries(
  Object.entries(files).map(([path, load]) => [path.slice('./'.length, -'/index.vue'.length), load]),
)

// Nearly every site opens with this one: its code comes along with the page's.
panels.broadcast?.().catch(() => {})
