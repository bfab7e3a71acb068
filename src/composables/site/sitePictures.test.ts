/*
 * Checks which picture stands for a site and whether it has a panorama that customers may see.
 * Small builders make drawings that differ only in the fields a case is about. The table then
 * passes each list to `coverOf`, and the last test asks `hasPanorama` directly.
 */
import { expect, it } from 'vitest'
import type { CustomerDrawing } from '@/api/customer'
import { coverOf, hasPanorama } from './sitePictures'

/**
 * The fields are spread last, so a case can override the defaults, such as `isCustomerView`.
 */
const drawing = (type: string, fields: Partial<CustomerDrawing>): CustomerDrawing => ({
  id: '1',
  customerId: '2',
  type,
  isCustomerView: true,
  ...fields,
})
const effect = (fields: Partial<CustomerDrawing>) => drawing('xiaoguotu', fields)
const photo = (fields: Partial<CustomerDrawing>) => drawing('zhuangxiushipai', fields)

/**
 * Keeps the order of the paths, which matters as `coverOf` takes the first image: 'a.pdf', 'e.png'
 * gives 'e.png'.
 */
const files = (...paths: string[]) => ({ imageAttachmentList: paths.map((path) => ({ path })) })
const panorama = { fullImageUrl: 'https://pano.example.com/1' }
const hidden = { isCustomerView: false }

it.each([
  [
    'the first picture among an effect picture’s files',
    [photo(files('p.jpg')), effect(files('a.pdf', 'e.png'))],
    'e.png',
  ],
  [
    'a picture for a panorama without pictures',
    [effect({ ...files('a.pdf'), ...panorama })],
    /customer_draw_720_cover/,
  ],
  [
    'a photo when effect pictures are not for customers',
    [effect({ ...files('e.png'), ...hidden }), photo(files('p.jpg'))],
    'p.jpg',
  ],
  [
    'a photo when the effect picture was deleted',
    [effect({ ...panorama, deleted: true }), photo(panorama)],
    /decoration_draw_720/,
  ],
  ['the same for all without any', [drawing('chuchi', files('plan.png')), effect({})], /default-image-app/],
  ['the same for a site without drawings', undefined, /default-image-app/],
])('covers a site with %s', (_, drawings, cover) => {
  // A string need only be contained and a pattern only match, so the covers' host, which depends
  // on the environment, stays out of the table.
  expect(coverOf(drawings)).toMatch(cover)
})

it('tells of panoramas that customers may see, of whatever kind', () => {
  // 'other' has no entry in `PANORAMA_COVERS`, yet it counts here.
  expect(hasPanorama([drawing('other', panorama)])).toBe(true)
  expect(hasPanorama([effect({ ...panorama, ...hidden }), photo({ ...panorama, deleted: true })])).toBe(false)
})
