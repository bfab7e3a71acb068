/*
 * Loads the pictures and finished films of a site and lays the pictures of all nodes end to end in
 * one row. The nodes and the index both refer to places in that row, so stepping past the last
 * picture of one node leads to the first of the next. Whenever the pictures change, the index is
 * set anew.
 */
import { computed, ref, watch } from 'vue'
import { apiDeviceCameraLiveQueryTimeMachineVideoByProjectId } from '@/api/camera'
import { apiDeviceTimeMachineProject, type SiteTimeMachine } from '@/api/cameraLive'
import { useDictionaries } from '@/composables/forms/useDictionaries'
import { useLoad } from '@/composables/page/useLoad'
import { showToast } from '@/core/feedback'
import { NODE_TYPES } from '@/core/plan/types'
import { asList, dataOf } from '@/core/reply'

/**
 * Keeps the order of the map's keys, which later decides what the last node is. Pictures of other
 * sites are dropped here, before any place is counted.
 */
const picturesOf = (projectId: string, { projectTimeMachineMap = {} }: SiteTimeMachine) =>
  Object.entries(projectTimeMachineMap).flatMap(([node, pictures]) =>
    asList(pictures).flatMap((picture) => (picture.projectId === projectId ? { node, url: picture.url ?? '' } : [])),
  )

/** The pictures of a site in one row, from which its nodes are only places to begin at, and the films made of them. */
export function useSitePictures(projectId: string) {
  const { load: loadNames, dictionary } = useDictionaries([NODE_TYPES])
  void loadNames()

  const site = useLoad(async () => {
    // Without a site nothing is requested, and the row stays empty.
    if (!projectId) return { status: true }
    const [reply, videos] = await Promise.all([
      apiDeviceTimeMachineProject({ id: projectId }),
      dataOf(apiDeviceCameraLiveQueryTimeMachineVideoByProjectId({ projectId, status: 'COMPLETE' })),
    ])
    // A refusal is handed on as it came, without data to read pictures from.
    if (!reply.status) return reply
    const machine = reply.data ?? {}
    return { ...reply, data: { machine, pictures: picturesOf(projectId, machine), videos: asList(videos) } }
  })

  const pictures = computed(() => site.data?.pictures ?? [])
  // Nodes without pictures stay in the list, so a start has to be checked for -1 before it is used
  // as an index.
  const nodes = computed(() =>
    Object.keys(site.data?.machine.projectTimeMachineMap ?? {}).map((node) => ({
      node,
      name: dictionary(NODE_TYPES).find(({ value }) => value === node)?.label ?? '',
      /** Where its pictures begin; -1 without any. */
      start: pictures.value.findIndex((picture) => picture.node === node),
    })),
  )

  const index = ref(0)
  /** Where the site is now, else the last node of which there are pictures. */
  watch(pictures, () => {
    const current = nodes.value.find(({ node }) => node === site.data?.machine.currentNodeType)
    const last = nodes.value.findLast(({ start }) => start >= 0)
    // With starts of 0, 2 and -1, a site at the third node begins at 2. Without any pictures the
    // index is 0, where the row holds nothing.
    index.value = (current && current.start >= 0 ? current : last)?.start ?? 0
  })

  function step(by: 1 | -1) {
    const next = index.value + by
    if (next < 0) return showToast('已经是第一条，上一条没有数据了～')
    if (next >= pictures.value.length) return showToast('已经是最后一条，下一条没有数据了～')
    index.value = next
  }

  return { site, nodes, pictures, index, step }
}
