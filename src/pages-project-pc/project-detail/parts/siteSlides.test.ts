/*
 * Feeds siteSlides a mix of visible, hidden, deleted and unsupported entries and checks what is
 * left and in which order.
 */
import { expect, it } from 'vitest'
import type { CustomerDrawing } from '@/api/customer'
import type { AcceptanceRecord, InspectionRecord } from '@/api/siteRecord'
import { siteSlides } from './siteSlides'

/**
 * The last argument is spread at the end, so a case can override the customer's view or add times
 * and a panorama link.
 */
const drawing = (type: string, paths: string[], more: Partial<CustomerDrawing> = {}) =>
  ({ type, isCustomerView: true, imageAttachmentList: paths.map((path) => ({ path })), ...more }) as CustomerDrawing

// Dropped are the video outside the site photos, the PDF, the "chuchi" drawing, hidden or deleted
// entries, and the acceptance without a panorama. The panoramas follow their times 7, 5 and 1.
it('shows kind by kind, the newest first, what customers may see of a site', () => {
  const slides = siteSlides({
    drawings: [
      drawing('xiaoguotu', ['old.png', 'effect.mp4'], { createTime: 1, fullImageUrl: 'https://pano/effect' }),
      drawing('zhuangxiushipai', ['new.png', 'real.mp4', 'notes.pdf'], { createTime: 9 }),
      drawing('chuchi', ['plan.png']),
      drawing('xiaoguotu', ['secret.png'], { isCustomerView: false }),
      drawing('xiaoguotu', ['gone.png'], { deleted: true }),
    ],
    acceptances: [{ allPic: 'https://pano/accepted', createTime: 5 }, { createTime: 6 }] as AcceptanceRecord[],
    inspections: [
      { panorama: 'https://pano/inspected', createTime: 7 },
      { panorama: 'https://pano/gone', createTime: 8, deleted: true },
    ] as InspectionRecord[],
    latest: 'today.jpg',
  })
  // Names a slide by its source, or without one by the file name in its cover, with or without a
  // query behind it.
  const told = slides.map(({ kind, cover, source }) => `${kind} ${source ?? /(\w+)\.\w+(\?|$)/.exec(cover)![1]}`)
  expect(told).toEqual([
    'timeMachine today',
    'video real.mp4',
    'panorama https://pano/inspected',
    'panorama https://pano/accepted',
    'panorama https://pano/effect',
    'image new',
    'image old',
  ])
})
