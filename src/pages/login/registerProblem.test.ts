/*
 * Checks which complaint registerProblem gives first, and that entries without fault get none.
 */
import { expect, test } from 'vitest'
import { registerProblem } from './registerProblem'

const verified = '13800138000'

// Most rows mend the fault of the row before, which fixes the order: with 'a' typed twice, the
// differing phone comes before the length.
test.each([
  ['', '', '', '手机号不能为空'],
  ['1', '', '', '密码不能为空'],
  ['1', 'a', '', '确认密码不能为空'],
  ['1', 'a', 'b', '密码和确认密码不一致'],
  ['1', 'a', 'a', '两次手机号不一致'],
  [verified, 'a', 'a', '密码长度8-16位'],
  [verified, '12345678', '12345678', '至少一个大小写字母'],
])('%s %s %s: %s', (phone, password, again, problem) => {
  expect(registerProblem({ phone, password, again }, verified)).toBe(problem)
})

test('an entry without fault passes', () => {
  expect(registerProblem({ phone: verified, password: 'abcd1234', again: 'abcd1234' }, verified)).toBeFalsy()
})
