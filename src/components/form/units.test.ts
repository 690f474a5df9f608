/*
 * Pins how typed text is cut down to numbers, amounts and months, and how an amount is completed
 * on leaving its field.
 */
import { expect, test } from 'vitest'
import { decimal, fullMoney, money, months } from './units'

// "..567" loses one leading point and keeps three decimals, since the cut to two needs a digit
// before the point.
test.each([
  ['1a2.3.4', '12.34'], ['12.3456', '12.34'], ['.', ''], ['..5', '.5'], ['.5', '5'], ['..567', '.567'],
  [' 12. ', '12.'], ['￥1,200.5', '1200.5'], ['', ''],
])('typed amount %s → %s', (text, result) => expect(money(text)).toBe(result))

test.each([['3,5米.1.2', '35.12'], ['-7', '7'], ['.5', '.5']])('typed number %s → %s', (text, result) => expect(decimal(text)).toBe(result))

test.each([['12', '12.00'], ['12.5', '12.50'], ['12.', '12.00'], ['.5', '0.50'], ['', ''], ['.', '']])(
  'left amount %s → %s', (text, result) => expect(fullMoney(text)).toBe(result))

// Only a lone 0 is dropped; "05" keeps its zero.
test.each([['0', ''], ['x', ''], ['7', '7'], ['10', '10'], ['1x2', '12'], ['05', '05'], ['', '']])(
  'months %s → %s', (text, result) => expect(months(text)).toBe(result))
