/** The first character that is read with each of these letters; no reading begins with I, U or V. */
const LETTERS = 'abcdefghjklmnopqrstwxyz'
const FIRST_READ = [...'阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥扨它穵夕丫帀']
const byReading = new Intl.Collator('zh-u-co-pinyin')

/** A number for the letter with which a character is written or read: "b" and 白 give 0. */
export function getChFirstLetter(character: string) {
  const at = FIRST_READ.findLastIndex((first) => byReading.compare(first, character) <= 0)
  const letter = /\p{Script=Han}/u.test(character) ? (LETTERS[at] ?? character) : character
  return letter.toLowerCase().codePointAt(0)! - 98
}

/** Orders rows by the first letter of a field, which holds a text or several. */
export function firstLetterSortFn<Key extends string>(
  one: { [K in Key]?: string | string[] },
  other: { [K in Key]?: string | string[] },
  key: Key,
) {
  const [text = '', otherText = ''] = [one, other].map((row) => [row[key] ?? ''].flat().join(''))
  const [[first], [otherFirst]] = [[...text], [...otherText]]
  if (!first || !otherFirst) return text.localeCompare(otherText, 'zh')
  return getChFirstLetter(first) - getChFirstLetter(otherFirst)
}
