/*
 * Checks the lines for the records and the closing line for the present state.
 */
import { expect, test } from 'vitest'
import { flowLines } from './flowLines'

const records = [
  { createTime: '2024-03-05 09:07:03', operatorName: '王磊', recordComment: '提交申请' },
  { createTime: '2024-03-06 10:00:00', operatorName: '陈美玲' },
]
/**
 * Writes the separator as "_", so that its no-break spaces can be seen in the expected texts.
 */
const spaced = (text: string) => text.replaceAll('_', '\u00A0\u00A0 ')

test('the records, then the present state with its handler', () => {
  const reply = { records, processStatus: '待审批', handlerName: '李强' }
  // A record without a comment still ends with the separator.
  expect(flowLines({ ...reply, handlerType: 1 })).toEqual([
    '2024-03-05 09:07:03_由_王磊_提交申请', '2024-03-06 10:00:00_由_陈美玲_', '当前状态：待审批_当前处理人：李强',
  ].map(spaced))
  // The handler is named for type 1 alone.
  expect(flowLines({ ...reply, handlerType: 0 }).at(-1)).toBe(spaced('当前状态：待审批_'))
})

test('no state without records', () => {
  expect([flowLines({ records: [], processStatus: '待审批' }), flowLines({ records: undefined }), flowLines()]).toEqual([[], [], []])
})
