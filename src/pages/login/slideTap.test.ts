/*
 * Checks for a system, a visitor or not, and a consent where each of the guide's three slides
 * leads.
 */
import { expect, test } from 'vitest'
import { slideTap } from './slideTap'

// With consent the last slide leads to the login, but a visitor gets there from any slide on iOS
// and from none on 'other'. `as const` keeps `os` from widening to string.
test.each([
  // os, visitor, consent → where the first, second and third slide lead
  ['android', false, true, [undefined, undefined, 'login']],
  ['android', false, false, ['visitorHome', 'visitorHome', 'visitorHome']],
  ['ios', false, true, [undefined, undefined, 'login']],
  ['ios', false, false, ['visitorHome', 'visitorHome', 'visitorHome']],
  ['other', false, true, [undefined, undefined, 'login']],
  ['android', true, true, [undefined, undefined, 'login']],
  ['android', true, false, ['visitorHome', 'visitorHome', 'visitorHome']],
  ['ios', true, true, ['login', 'login', 'login']],
  ['ios', true, false, ['visitorHome', 'visitorHome', 'visitorHome']],
  ['other', true, true, [undefined, undefined, undefined]],
] as const)('%s, visitor %s, consent %s', (os, visitor, consent, targets) => {
  expect([0, 1, 2].map((slide) => slideTap({ os, visitor, consent, slide }))).toEqual(targets)
})
