import { computed, reactive, ref } from 'vue'
import {
  apiProjectInfoGetByProjectIdAndBusinessType,
  apiProjectInfoSaveDiagram,
  type IntroductionFile,
} from '@/api/introduction'
import { useBackToClose } from '@/composables/page/useBackToClose'
import { useLoad } from '@/composables/page/useLoad'
import { sharedList } from '@/composables/record/sharedList'
import { envConfig } from '@/core/config'
import { askUser, showToast, withOverlay } from '@/core/feedback'
import { buildOssUrl } from '@/core/oss'
import type { ApiResponse } from '@/core/rest'

const SNAPSHOT = 'x-oss-process=video/snapshot,t_7000,f_jpg,w_702,h_375,m_fast'

/** With the addresses at which it is seen. */
function withAddresses(file: IntroductionFile): IntroductionFile {
  const path = file.ossKey || file.path
  return { ...file, path, url: buildOssUrl({ path }), poster: `${envConfig.ossUrl}/${path}?${SNAPSHOT}` }
}

/**
 * The pictures and videos by which a site is introduced. Every change stores the whole list, so nothing can be changed
 * before it is known, what colleagues have added or deleted meanwhile stays so, and a refused change has not happened.
 */
export function useIntroduction(projectId = '') {
  const query = { projectId, businessType: 'PROJECT_INTRODUCTION' } as const
  async function fetch(): Promise<ApiResponse<IntroductionFile[]>> {
    if (!projectId) return { status: true, data: [] }
    const reply = await apiProjectInfoGetByProjectIdAndBusinessType(query)
    return reply.status ? { ...reply, data: (reply.data ?? []).map(withAddresses) } : reply
  }
  const shared = sharedList(fetch, 'path')
  const stored = useLoad(async () => {
    const reply = await fetch()
    return reply.status ? { ...reply, data: shared.open(reply.data ?? []) } : reply
  })

  const isSaving = ref(false)
  // Whether it was stored must be known before the page closes.
  useBackToClose(
    () => isSaving.value,
    () => {},
  )

  async function save(files: IntroductionFile[], okText: string) {
    isSaving.value = true
    let latest = files
    const send = (attachmentList: IntroductionFile[]) =>
      apiProjectInfoSaveDiagram({ ...query, attachmentList: (latest = attachmentList) })
    const reply = await withOverlay(() => shared.save(files, send)).catch(() => null)
    isSaving.value = false
    if (reply?.status) {
      stored.data = shared.open(latest)
      showToast(okText)
    }
    return reply
  }

  return reactive({
    stored,
    mayChange: computed(() => !!projectId && !!stored.data),
    async remove(file: IntroductionFile) {
      const others = stored.data!.filter((entry) => entry !== file)
      const reply = await save(others, '删除成功！')
      if (!reply?.status) showToast(reply?.message || '删除失败，请重试')
    },
    /** Asks before it gives up on files that have been uploaded already. */
    async add(files: IntroductionFile[]) {
      const attempt = () => save([...stored.data!, ...files.map(withAddresses)], '保存成功')
      const retry = { content: '上传的图片/视频还没有保存，是否重试？', confirmText: '重试', cancelText: '放弃' }
      while (!(await attempt())?.status && (await askUser(retry)));
    },
  })
}
