/*
 * Checks how stored articles of several shapes are turned into what the instruction page shows:
 * plain text, pictures and videos, cleaned HTML and files.
 */
import { expect, it } from 'vitest'
import { readInstruction } from './instruction'

/**
 * Stores the content as the server would, as a JSON string.
 */
const read = (content: object) => readInstruction(JSON.stringify(content))

it.each([
  ['text of an old article', '<b>第一步</b>', { text: '<b>第一步</b>' }],
  ['a text as JSON', '"打开工作台"', { text: '打开工作台' }],
  ['nothing', '', { text: '', html: '' }],
])('reads %s', (_, stored, expected) => expect(readInstruction(stored)).toMatchObject(expected))

it('finds the template of an article that names none, and leaves out what is neither picture nor video', () => {
  // Each kind of address field is accepted, but the PDF is dropped by its ending, so two of three
  // remain.
  const loopImageList = [{ ossKey: 'a.jpg' }, { path: 'b.mp4' }, { ossKey: 'c.pdf' }]
  expect(read({ loopImageList }).modules).toMatchObject([{ name: '', media: [expect.any(String), expect.any(String)] }])
  // A template that is named wins over the pictures that are there.
  expect(read({ contentTemplateType: 'TPL_COMMON_TEXT', loopImageList }).modules).toEqual([])
})

it('keeps links from leading out of the help, but neither sound nor sections', () => {
  // The query is cut off the picture's address, and the missing protocol is put in.
  const richtextContent = '<a href="x">去</a><audio></audio><img alt="" src="//cdn.example.com/a.png?w=1">'
  expect(read({ richtextContent }).html).toBe(
    '<span href="x">去</span><audio></audio><img alt="" src="https://cdn.example.com/a.png">',
  )
})

it('gives the columns of old articles the whole width', () => {
  const column = (width: string) =>
    `<section style="display: inline-block;vertical-align: middle;width: ${width};">半</section>`
  expect(read({ richtextContent: column('50%').repeat(2) }).html).toBe(column('100%').repeat(2))
})

it('tells the size of documents', () => {
  // 1536 / 1024 gives 1.5 KB; an unknown size stays empty rather than reading as 0.
  const sizes = [500, 1536, 3 * 1024 ** 2, undefined]
  const fileList = sizes.map((size) => ({ size, ossKey: 'a.pdf' }))
  expect(read({ fileList }).files.map(({ size }) => size)).toEqual(['500 B', '1.5 KB', '3.00 MB', ''])
})
