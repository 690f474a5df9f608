/*
 * Checks how the text of a camera's QR code splits into serial, code and model.
 */
import { expect, test } from 'vitest'
import { readDeviceCode } from './deviceCode'

// Of three blanks the first two become a line end and the third stays before the serial; four
// become two line ends, which count as one separator.
test.each([
  ['four lines', 'www.example.com\rJ38201754\rABCDEF\rPT2N(1080P)\r', ['J38201754', 'ABCDEF', 'PT2N']],
  ['pairs of blanks', 'www.example.com  J38201754  ABCDEF  PT2N 1080P', ['J38201754', 'ABCDEF', 'PT2N 1080P']],
  ['three blanks leave one', 'maker   J38201754  ABCDEF', [' J38201754', 'ABCDEF', '']],
  ['four blanks are one gap', 'maker    J38201754  ABCDEF', ['J38201754', 'ABCDEF', '']],
  ['two lines', 'maker\nJ38201754', ['J38201754', '', '']],
  ['a web address', 'https://example.com/a', ['', '', '']],
])('%s', (_, text, [serial, code, model]) => {
  expect(readDeviceCode(text)).toEqual({ serial, code, model })
})
