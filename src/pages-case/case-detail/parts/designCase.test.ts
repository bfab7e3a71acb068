/*
 * Feeds readDesignCase articles with stored JSON content and checks the media, spaces and
 * introduction it derives, also from content that can't be parsed.
 */
import { expect, it } from 'vitest'
import { readDesignCase } from './designCase'

const read = (content: object) =>
  readDesignCase({ id: '1', title: '', coverImage: 'cover.jpg', content: JSON.stringify(content) })
const space = (name: string) => ({
  spaceName: name,
  spaceImageList: [1, 2, 3].map((index) => ({ coverImage: { ossKey: `${name}${index}.jpg` } })),
})

it('borrows the pictures of its spaces when a case has none of its own, as many as slide by in peace', () => {
  // Eight slides fit: one panorama, two videos, two pictures each of x and y, and then z1, which
  // leaves no room for z2.
  const { media } = read({
    fullViewUrl: 'https://pano.example.com',
    loopImageList: [{ ossKey: 'a.mp4' }, { ossKey: 'b.mp4' }],
    moduleList: [{ caseModuleTypeCode: 'DesignEffect', spaceList: ['x', 'y', 'z'].map(space) }],
  })
  expect(media.map(({ kind }) => kind).join(' ')).toBe('panorama video video image image image image image')
  expect(media.at(-1)!.address).toContain('z1.jpg')
})

it('shows a case whose content is missing or broken without pictures', () => {
  // Even here the lists are empty, not undefined.
  expect(readDesignCase({ id: '1', title: '', content: '{' })).toMatchObject({
    media: [],
    spaces: [],
    introduction: [],
  })
})

it('introduces a case by its design before any remark', () => {
  const content = JSON.stringify({ moduleList: [{ caseModuleTypeCode: 'DesignEffect', caseIntroduction: '原木风' }] })
  // The article has no description, so the module's caseIntroduction is the first text found.
  expect(readDesignCase({ id: '1', title: '', content, remark: '已完工' }).introduction).toEqual([
    { addresses: [], text: '原木风' },
  ])
})
