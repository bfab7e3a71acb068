import DOMPurify from 'dompurify'

/** Looks that change a text but not where it stands. */
const HARMLESS =
  /^(color|background-color|font|text|line-height|letter-spacing|white-space|vertical-align|margin|padding|border|width|max-width|height|list-style|float|clear)\b/

const purifier = DOMPurify(window)
purifier.addHook('afterSanitizeAttributes', (element) => {
  const { style } = element as HTMLElement
  for (const name of Array.from(style ?? [])) if (!HARMLESS.test(name)) style.removeProperty(name)
  // Without a text of its own a picture says nothing to those who can't see it; its address would say worse.
  if (element instanceof HTMLImageElement) element.alt ||= ''
})

/** HTML from outside, of which only text, pictures and videos with their looks are left. */
export const safeHtml = (html: string) =>
  purifier.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['form', 'input', 'button', 'select', 'textarea', 'dialog', 'style'],
    // They would take over the looks of the app's own parts.
    FORBID_ATTR: ['class', 'id'],
  })
