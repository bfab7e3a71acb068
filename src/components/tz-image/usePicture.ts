import { computed, ref, watch } from 'vue'
import { stripQuery } from '@/core/format'
import { buildOssUrl, inspectPicture, type OssUrlOptions } from '@/core/oss'

/** The address of a stored picture and how far it has come. */
export function usePicture(source: () => OssUrlOptions) {
  const state = ref<'loading' | 'shown' | 'failed'>('loading')
  /** In place of the scaled picture when the storage service cannot scale it. */
  const original = ref('')
  const address = computed(() => original.value || buildOssUrl(source()))
  let isInspected = false

  function restart() {
    state.value = 'loading'
    original.value = ''
    isInspected = false
  }
  watch(() => source().path, restart)

  /** Answers whether the picture has failed for good. */
  async function failed() {
    const { path } = source()
    if (!isInspected) {
      isInspected = true
      const found = await inspectPicture(stripQuery(buildOssUrl({ path }))).catch(() => null)
      if (path !== source().path) return false
      if (found?.isTooLarge) {
        original.value = stripQuery(buildOssUrl(source()))
        return false
      }
    }
    state.value = 'failed'
    return true
  }

  return { state, address, restart, failed }
}
