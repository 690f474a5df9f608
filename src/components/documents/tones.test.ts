/*
 * Checks sample state texts against their tones; an empty or missing state fits no pattern and
 * counts as under way.
 */
import { expect, test } from 'vitest'
import { stateTone } from './tones'

test.each([
  ['refused', ['被退回', '被驳回', '已退票']],
  ['over', ['已作废', '已废弃', '已结束', '已取消']],
  ['waiting', ['审批中...', '方案审批', '已提交', '待审批', '未提交', '待我处理']],
  ['done', ['运营中', '已完成', '已通过']],
  ['underWay', ['合同续签/变更', '', undefined]],
])('%s tells the states %s', (tone, states) => {
  expect(states.map((state) => stateTone(state))).toEqual(states.map(() => tone))
})
