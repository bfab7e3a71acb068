/*
 * Turns the stored string of an article into one shape that a page can show without knowing the
 * template. The string is parsed first; what isn't a JSON object becomes plain text. Modules are
 * then built according to the template, while the HTML and the files are taken over whatever the
 * template is. Missing parts come out as empty strings or lists, so nothing here has to be checked
 * for undefined.
 */
import type { ArticleContent } from '@/composables/content/articles'
import { formatFileSize } from '@/core/format'
import { buildOssUrl, isImageUrl, isVideoUrl, mapOssHostToCdn } from '@/core/oss'

interface MediaItem {
  path?: string
  ossKey?: string
  fullPath?: string
  thumb?: string
}

/** Everything that the templates of an instruction may hold. */
interface InstructionContent extends Omit<ArticleContent, 'loopImageList' | 'moduleList'> {
  loopImageList?: MediaItem[]
  moduleList?: { name?: string; desc?: string; imageList?: MediaItem[] }[]
  fileList?: { name?: string; size?: number; fullPath?: string; ossKey?: string }[]
}

export interface Instruction {
  modules: { name: string; text: string; media: string[] }[]
  html: string
  /** What was written without any template. */
  text: string
  files: { name: string; size: string; url: string }[]
}

/**
 * Takes the first address that isn't empty, in this order. Items without one become '' and are
 * dropped with all that is neither picture nor video.
 */
const addressesOf = (items: MediaItem[] = []) =>
  items
    .map(({ path, ossKey, fullPath, thumb }) => path || ossKey || fullPath || thumb || '')
    .filter((key) => isImageUrl(key) || isVideoUrl(key))
    .map((key) => buildOssUrl({ path: key, isKova: true, process: 1024 }))

/** Links would lead out of the help, and old articles carry the hosts of their time and columns too narrow for a phone. */
const plainHtml = (html = '') =>
  mapOssHostToCdn(html)
    .replace(/(<img\b[^>]*?\bsrc=["'])([^"']*)/gi, (_, start: string, address: string) => {
      const [plain = ''] = address.split('?')
      return `${start}${plain.startsWith('//') ? 'https:' : ''}${plain}`
    })
    .replace(/<p class="tz-align-center"/g, '<p style="text-align: center;"')
    .replace(/(?<=<section style="display: inline-block;vertical-align: middle;width: )50%/g, '100%')
    .replace(/<a(?=[\s>])/gi, '<span')
    .replace(/<\/a\s*>/gi, '</span>')

function templateOf({ contentTemplateType, loopImageList, moduleList, fileList, richtextContent }: InstructionContent) {
  // A named template wins even if its own part is empty. Its case is levelled because the names
  // are compared in lower case.
  if (contentTemplateType) return contentTemplateType.toLowerCase()
  if (loopImageList?.length) return 'tpl_common_long_image'
  if (moduleList?.length) return 'tpl_common_module'
  if (fileList?.length) return 'tpl_common_pdf'
  return richtextContent ? 'tpl_common_text' : ''
}

function modulesOf(content: InstructionContent): Instruction['modules'] {
  const template = templateOf(content)
  if (template === 'tpl_common_long_image') {
    const media = addressesOf(content.loopImageList)
    // Without a single usable picture there is no module at all, rather than an empty one.
    return media.length ? [{ name: '', text: '', media }] : []
  }
  // The other templates have no modules; their content shows as HTML or files.
  if (template !== 'tpl_common_module') return []
  return (content.moduleList ?? []).map(({ name = '', desc = '', imageList }) => ({
    name,
    text: desc,
    media: addressesOf(imageList),
  }))
}

/** The content of an article, or the text that stands in its place. */
function parse(content: string): { content: InstructionContent; text: string } {
  // Old articles are bare text or HTML, on which JSON.parse throws; they are then kept as they
  // stand. An empty string counts as an empty object.
  try {
    const parsed: unknown = JSON.parse(content || '{}')
    if (parsed && typeof parsed === 'object' && !Array.isArray(parsed)) return { content: parsed, text: '' }
    // A JSON string is unwrapped, while numbers, lists and null keep their stored spelling: "42"
    // stays the text "42".
    return { content: {}, text: typeof parsed === 'string' ? parsed : content }
  } catch {
    return { content: {}, text: content }
  }
}

/** What an instruction shows, whichever template its author has used. */
export function readInstruction(stored = ''): Instruction {
  const { content, text } = parse(stored)
  return {
    modules: modulesOf(content),
    html: plainHtml(content.richtextContent),
    text,
    files: (content.fileList ?? []).flatMap(({ name, size, fullPath, ossKey }) => {
      // The full address goes before one built from the key. A file with neither couldn't be
      // opened, so it is left out.
      const url = fullPath || (ossKey && buildOssUrl({ path: ossKey, isKova: true, isDefault: true }))
      return url ? [{ name: name || '文件', size: size ? formatFileSize(size) : '', url }] : []
    }),
  }
}
