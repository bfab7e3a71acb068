import { computed, ref } from 'vue'
import { apiBusinessConfigGetByRuleType } from '@/api/tenant'
import { showToast } from '@/core/feedback'
import { dataOf } from '@/core/reply'

interface Comparison {
  passes: (attachments: number, count: number) => boolean
  /** How the refusal and the hint word it. */
  refusal: string
  hint: string
}

const COMPARISONS: Partial<Record<string, Comparison>> = {
  eq: { passes: (attachments, count) => attachments === count, refusal: '必须上传', hint: '上传' },
  ge: { passes: (attachments, count) => attachments >= count, refusal: '必须至少上传', hint: '上传至少' },
  gt: { passes: (attachments, count) => attachments > count, refusal: '必须上传多于', hint: '上传多于' },
  le: { passes: (attachments, count) => attachments <= count, refusal: '必须上传不超过', hint: '上传不超过' },
  lt: { passes: (attachments, count) => attachments < count, refusal: '必须上传少于', hint: '上传少于' },
}

/** The company's rule on how many pictures and videos a site record must carry; without one every number will do. */
export function useImageVideoCountRule() {
  const comparison = ref<Comparison>()
  const count = ref(0)

  async function getImageVideoConfig() {
    const rule = await dataOf(apiBusinessConfigGetByRuleType({ ruleType: 'image_video_submit_count' }))
    if (!rule) return
    comparison.value = COMPARISONS[rule.operator ?? '']
    count.value = Number(rule.value) || 0
  }

  /** What is wrong with that number; empty when it will do. */
  function countProblem(attachments = 0) {
    if (!count.value || !comparison.value || comparison.value.passes(attachments, count.value)) return ''
    return `系统要求${comparison.value.refusal}${count.value}张图片/视频。`
  }

  function validateAttachmentCount(attachments?: number) {
    const problem = countProblem(attachments)
    if (problem) showToast(problem)
    return !problem
  }

  const uploadTip = computed(() =>
    count.value && comparison.value ? `需要${comparison.value.hint}${count.value}张图片/视频` : '',
  )

  return { getImageVideoConfig, countProblem, validateAttachmentCount, uploadTip }
}
