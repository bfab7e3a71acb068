import { watch, type Ref } from 'vue'

/** Lets other fields follow the one that the user has just changed; `before` is the document as it stood until then. */
export type FollowEdit<Doc> = (doc: Doc, field: keyof Doc & string, before: Doc) => void

/** Tells `follow` of each edit, by the name of the field. */
export function useEdits<Doc extends object>(doc: Ref<Doc | undefined>, follow?: FollowEdit<Doc>) {
  if (!follow) return () => {}
  let before = { ...doc.value } as Doc
  // Runs once the edit has been followed.
  watch(
    () => ({ ...doc.value }) as Doc,
    (now) => (before = now),
  )
  return (field: string) => follow(doc.value!, field as keyof Doc & string, before)
}
