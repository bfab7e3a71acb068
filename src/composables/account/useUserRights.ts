import { useUserStore } from '@/stores/userState'
import { useFresh } from '../page/useFresh'
import { useLoad } from '../page/useLoad'

/** Asks what the user may do, until that is known: for pages that have little to show without it. */
export function useUserRights() {
  const rights = useLoad(async () => ({ status: await useUserStore().learnRights() }))
  useFresh(rights)
  return rights
}
