import type { CallAnalysis, CallTranscriptEntry } from '@/api/customer'
import { decodeSafely } from '@/core/query'

const CUSTOMER = '客户'
const SPEAKERS: Partial<Record<string, string>> = { agent: '坐席', staff: '坐席', customer: CUSTOMER, user: CUSTOMER }

/** On its way from outside the app the text may have been encoded again. */
function parse(text: string, encodings = 2): CallAnalysis {
  try {
    return (JSON.parse(text) as CallAnalysis | null) ?? {}
  } catch {
    return encodings ? parse(decodeSafely(text), encodings - 1) : {}
  }
}

function toLine({ role, speaker, content, text }: CallTranscriptEntry) {
  const code = role || speaker || ''
  const name = SPEAKERS[code] ?? (code || '未知')
  return { speaker: name, isCustomer: name === CUSTOMER, words: content || text }
}

/** What is known of a call, from the text by which it came: its summary and what was said, line by line or in one text. */
export function readAnalysis(json: string) {
  const { callSummary: summary, callContent = '' } = parse(json)
  return Array.isArray(callContent)
    ? { summary, transcript: callContent.map(toLine), text: '' }
    : { summary, transcript: [], text: callContent }
}
