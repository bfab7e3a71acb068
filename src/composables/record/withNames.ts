import { useAppStore } from '@/stores/appState'

/**
 * Asks for the names that dictionaries have for an answer's codes whenever it is asked for: what could not be had gets
 * another chance, and what is known costs nothing.
 */
export function withNames<Asked extends unknown[], Answer>(
  dictionaries: string[],
  ask: (...asked: Asked) => Promise<Answer>,
) {
  return (...asked: Asked) => {
    void useAppStore()
      .getDecorDictMap(dictionaries)
      .catch(() => null)
    return ask(...asked)
  }
}
