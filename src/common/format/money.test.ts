/*
 * Pins how sums read: whole ones without cents, non-numbers unchanged.
 */
import { expect, test } from 'vitest'
import { sumText } from './money'

test.each([[980.5, '980.50'], ['0.00', '0'], ['3600', '3600'], [0.1 + 0.2, '0.30'], ['---', '---']])('the sum %s reads %s', (given, text) => expect(sumText(given)).toBe(text))
