/*
 * Checks reckon()'s parts and total against worked sums, including rounding to the cent: 100 * 7 /
 * 60 becomes 11.67.
 */
import { expect, test } from 'vitest'
import { reckon } from './catalogue'

test.each([
  [{ fee: 300, fresh: 1200, used: 600, months: 15 }, [300, 300, 375, 975]],
  [{ fee: 300, fresh: 1200, used: 600, months: 12 }, [300, 240, 300, 840]],
  [{ fee: 0.1, fresh: 100, used: 0, months: 7 }, [0.1, 140, 11.67, 151.77]],
])('%o costs %o', (costs, expected) => {
  const { projectCost, serviceCost, deviceCost, total } = reckon(costs)
  expect([projectCost, serviceCost, deviceCost, total]).toEqual(expected)
})
