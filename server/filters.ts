import { match } from 'pinyin-pro'

const asList = (value: unknown) => (Array.isArray(value) ? value : [value]).map(String)
const isEmpty = (filter: unknown) =>
  filter === undefined || filter === null || filter === '' || (Array.isArray(filter) && !filter.length)

/** Whether a record's value passes a filter of a list: an empty filter lets everything pass, a list any of its entries. */
export const passes = (value: unknown, filter: unknown) =>
  isEmpty(filter) || asList(value).some((entry) => asList(filter).includes(entry))

/** "clj" and "chenlijun" are heard in 陈立军. */
const sounds = (text: string, words: string) => /^[a-z]+$/i.test(words) && !!match(text, words, { continuous: true })

/** Whether one of the texts holds the words searched for, written or by their sound. */
export const mentions = (texts: (string | undefined)[], words: unknown) => {
  const wanted = String(words).trim()
  return isEmpty(words) || texts.some((text) => text && (text.includes(wanted) || sounds(text, wanted)))
}

/** Whether a moment lies between two others, each of which may be missing. */
export const within = (moment: number, start: unknown, end: unknown) =>
  (isEmpty(start) || moment >= Number(start)) && (isEmpty(end) || moment <= Number(end))
