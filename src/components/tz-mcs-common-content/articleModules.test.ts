/*
 * Gives one article lists under various names and checks which modules come out, and in which
 * order.
 */
import { expect, it } from 'vitest'
import { articleModules } from './articleModules'

it('draws the lists of an article by their names, in their order', () => {
  const picture = { image: { ossKey: 'a.jpg' } }
  const modules = articleModules({
    imageTextList: {
      mcs_text_24: [{ text: { content: '说明' } }],
      mcs_image_text_2: [picture],
      image_text_24_1: [picture],
      mcs_image_6_1: [picture, {}],
      other: [picture],
      mcs_image_text_1: null as never,
    },
  })
  // The picture without a key leaves no gap in the carousel; "other" matches no pattern, and the
  // null list is dropped.
  expect(modules).toMatchObject([
    { kind: 'text' },
    { kind: 'image-text', col: 2 },
    { kind: 'image-text', col: 1 },
    { kind: 'carousel', pictures: [expect.stringContaining('a.jpg')] },
  ])
})
