/*
 * Runs `nameProblem` over refused and accepted names; digits fail alone but pass beside a letter,
 * as in 王1234.
 */
import { expect, test } from 'vitest'
import { nameProblem } from './nameProblem'

test.each([
  ['', '真实姓名不能为空'],
  ['王。小军', '不能包含特殊字符'],
  ['a_b', '不能包含特殊字符'],
  ['[王]', '不能包含特殊字符'],
  ['12345678', '不能是纯数字'],
  ['王1234', undefined],
  ['Anne-Marie "A\\B" 李', undefined],
])('%s: %s', (name, problem) => {
  expect(nameProblem(name)).toBe(problem)
})
