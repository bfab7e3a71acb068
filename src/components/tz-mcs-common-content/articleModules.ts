/*
 * Turns the named lists of an article into modules to draw, in the order of the object's entries.
 * Values that aren't arrays are dropped first; then the patterns found in a name decide whether
 * its list gives no module, one or more.
 */
import type { ArticleContent, ArticleItem } from '@/composables/content/articles'
import { buildOssUrl } from '@/core/oss'

export type ArticleModule =
  | { kind: 'carousel'; pictures: string[] }
  | { kind: 'image-text'; col: number; items: ArticleItem[] }
  | { kind: 'text'; items: ArticleItem[] }

const pictureOf = ({ image }: ArticleItem) => buildOssUrl({ path: image?.ossKey, process: 1024 })

/** What the name of a list says about its looks: "decoration_image_text_2" stands in two columns. */
function modulesOf([key, items]: [string, ArticleItem[]]): ArticleModule[] {
  const modules: ArticleModule[] = []
  if (key.includes('image_6_1')) {
    modules.push({ kind: 'carousel', pictures: items.map(pictureOf).filter(Boolean) })
  }
  // The fourth part of the name is the number of columns: "mcs_image_text_2" gives 2. Without a
  // usable number there it is 1.
  if (key.includes('image_text')) modules.push({ kind: 'image-text', col: Number(key.split('_')[3]) || 1, items })
  // "image_text_24_1" contains "text_24" too; without the second test its list would be drawn
  // twice.
  if (key.includes('text_24') && !key.includes('image_')) modules.push({ kind: 'text', items })
  return modules
}

export const articleModules = ({ imageTextList }: ArticleContent) =>
  Object.entries(imageTextList ?? {})
    .filter(([, items]) => Array.isArray(items))
    .flatMap(modulesOf)
