/**
 * The text for the owner once the facts that it names have changed: the new letter, unless somebody has written
 * another text than the letters that fitted them until then.
 */
export const followLetter = (text: string | undefined, earlier: string[], letter: string) =>
  !text?.trim() || earlier.includes(text) ? letter : text
