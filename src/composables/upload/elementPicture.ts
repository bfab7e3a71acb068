import { renderToFile, sharpScale } from './canvasJob'

/** What can be seen of an element that neither moves nor hides. */
const SEEN =
  /^(display|position|top|right|bottom|left|flex|grid|gap|row-gap|column-gap|width|height|m(in|ax)-(width|height)|margin|padding|border|background-(color|image)|color|font|line-height|letter-spacing|text-align|white-space|overflow-wrap|vertical-align|align|justify|order|opacity|box-sizing|list-style|fill|stroke)/

/** The copy stands outside the page and needs its looks with it. */
function copyLooks(from: Element, to: Element) {
  const looks = getComputedStyle(from)
  const seen = Array.from(looks).filter((name) => SEEN.test(name))
  to.setAttribute('style', seen.map((name) => `${name}:${looks.getPropertyValue(name)}`).join(';'))
  Array.from(from.children).forEach((child, index) => copyLooks(child, to.children[index]!))
}

/**
 * Draws a part of the page into a file, as it is shown but for what is marked with `data-not-drawn`. Pictures from
 * addresses stay out; drawn icons don't.
 */
export async function elementPicture(element: HTMLElement, name: string) {
  const { offsetWidth: width, scrollHeight: height } = element
  const copy = element.cloneNode(true) as HTMLElement
  copyLooks(element, copy)
  for (const hidden of copy.querySelectorAll('[data-not-drawn]')) hidden.remove()
  // Notes in the page's source may hold what XML forbids.
  const notes = document.createTreeWalker(copy, NodeFilter.SHOW_COMMENT)
  const found: Node[] = []
  while (notes.nextNode()) found.push(notes.currentNode)
  for (const note of found) (note as Comment).remove()
  const content = new XMLSerializer().serializeToString(copy)
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><foreignObject width="100%" height="100%">${content}</foreignObject></svg>`
  return renderToFile({
    name,
    width,
    height,
    scale: sharpScale(width, height),
    // The address of a blob would keep the canvas from being exported.
    images: [`data:image/svg+xml;charset=utf-8,${encodeURIComponent(drawing)}`],
    draw(context, [picture]) {
      context.fillStyle = '#fff'
      context.fillRect(0, 0, width, height)
      context.drawImage(picture!, 0, 0, width, height)
    },
  })
}
