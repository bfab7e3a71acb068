/*
 * Enlarges the letters on a narrow screen and looks for damage on five pages. The test runs two
 * functions inside the browser: one scales the font variables, the other measures each short word
 * and figure on the top page and returns those that wrap. An empty list means that nothing broke.
 */
import { expect, MANAGER, SITE, test } from './phone.ts'

/** Runs in the browser, as a phone does whose user wants larger letters: lengths stay as they are. */
function enlarge() {
  const { style } = document.documentElement
  const declared = getComputedStyle(document.documentElement)
  for (const size of [1, 2, 3, 4, 5]) {
    // Wraps the present value, so a second call on the same document would enlarge again, to 1.69
    // times.
    style.setProperty(`--font-${size}`, `calc(1.3 * ${declared.getPropertyValue(`--font-${size}`)})`)
  }
}

/** Runs in the browser: the short words and the figures of the page on top that go on in another line. */
function brokenTexts() {
  // Pages underneath are inert; of the others the last in the document counts.
  const top = [...document.querySelectorAll('section[data-page]:not([inert])')].at(-1)!
  const texts = document.createTreeWalker(top, NodeFilter.SHOW_TEXT)
  const range = document.createRange()
  const broken: string[] = []
  while (texts.nextNode()) {
    const { data, parentElement } = texts.currentNode as Text
    // Matches a text of two to four characters without digits or spaces if it stands alone, such
    // as 数据范围, and any figure with its separators, such as 98.5%.
    for (const { 0: word, index } of data.matchAll(/(?<=^\s*)[^\s\d]{2,4}(?=\s*$)|\d[\d.,:/-]*%?/g)) {
      range.setStart(texts.currentNode, index)
      range.setEnd(texts.currentNode, index + word.length)
      const { height } = range.getBoundingClientRect()
      // At a font size of 16 px the limit is 32 px: a box 20 px high is one line, one of 44 px has
      // wrapped.
      if (height > 2 * parseFloat(getComputedStyle(parentElement!).fontSize)) broken.push(word)
    }
  }
  return broken
}

test('large letters break no word and no figure, and push nothing off the screen', async ({ page, phone }) => {
  await page.setViewportSize({ width: 360, height: 740 })
  await phone.signIn(MANAGER)
  const { customerId } = await (await phone.as(MANAGER)).get(`/projectInfo/info?id=${SITE}&platformType=APP`)
  const shown = {
    '/pages/project/ProjectB?currentTab=service': '数据范围',
    '/pages/statistics/index': '业务员排名',
    [`/pages-project/project-detail/index?id=${SITE}&tableType=myManage`]: '工程管家',
    [`/pages-project/project-plan/index?id=${SITE}`]: '实际工期',
    [`/pages-project/material-selection/materialSelectionOrdering?customerId=${customerId}`]: '物料状态',
  }
  for (const [path, text] of Object.entries(shown)) {
    await phone.open(path)
    await page.evaluate(enlarge)
    await phone.top.getByText(text).first().scrollIntoViewIfNeeded()
    await expect(phone.top.getByText(text).first()).toBeInViewport({ ratio: 1 })
    // Texts that arrive late have to be measured too.
    await page.waitForLoadState('networkidle')
    expect(await page.evaluate(brokenTexts), path).toEqual([])
  }
})
