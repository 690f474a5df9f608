/*
 * Pins down which refusal a new password meets first, and the strength level on both sides of
 * several thresholds.
 */
import { expect, test } from 'vitest'
import { checkNewPassword, passwordLevel } from './passwords'

// The rows follow the order of the checks, with lengths 7 and 17 just outside the limits; the last
// row shows that Chinese characters count towards the eight.
test.each([
  ['', '', '密码不能为空'],
  ['abc', '', '确认密码不能为空'],
  ['abc', 'abd', '密码和确认密码不一致'],
  ['abc123d', 'abc123d', '密码长度8-16位'],
  ['abcdefgh123456789', 'abcdefgh123456789', '密码长度8-16位'],
  ['1234567890123456', '1234567890123456', '至少一个大小写字母'],
  ['abcdefgh', 'abcdefgh', '至少一个数字'],
  ['abcdefg1', 'abcdefg1', undefined],
  ['密码密码密码A1', '密码密码密码A1', undefined],
])('new password %s, %s: %s', (password, confirmation, text) => expect(checkNewPassword(password, confirmation)).toBe(text))

test.each([['abcdefg1', 1], ['ABCDEFG1', 2], ['abcDEFG1', 2], ['abcDE123', 3], ['abcDE123,', 4], ['abcDE123,@', 5]])(
  'strength of %s is %i', (password, level) => expect(passwordLevel(password)).toBe(level))
