/*
 * Feeds readAnalysis texts that are plain, encoded or broken, and checks the summary, the name of
 * each speaker and the one text that stands in for lines.
 */
import { expect, it } from 'vitest'
import { readAnalysis } from './analysis'

/**
 * The summary holds a bare %, malformed as an encoding: a text is decoded only as long as it fails
 * to parse.
 */
const call = {
  callSummary: '预算 100%，周六到店',
  callContent: [
    { role: 'agent', content: '您好' },
    { role: '', speaker: 'user', text: '好的' },
    { role: 'manager', content: '稍等' },
    { content: '……' },
  ],
}

it.each([0, 1, 2])('reads a call that was encoded %i more times on its way', (times) => {
  let json = JSON.stringify(call)
  for (let turn = 0; turn < times; turn++) json = encodeURIComponent(json)
  const { summary, transcript } = readAnalysis(json)
  expect(summary).toBe(call.callSummary)
  expect(transcript.map(({ speaker, words }) => `${speaker}：${words}`)).toEqual([
    '坐席：您好',
    '客户：好的',
    'manager：稍等',
    '未知：……',
  ])
})

it.each([
  ['', ''],
  ['{broken', ''],
  ['null', ''],
  ['{"callContent":"整段文字"}', '整段文字'],
])('makes of %s the text "%s"', (json, text) => {
  expect(readAnalysis(json)).toMatchObject({ transcript: [], text })
})
