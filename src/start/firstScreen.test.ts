/*
 * Runs each start state through firstScreen for Android and for iOS, so that a row shows where the
 * two part.
 */
import { expect, test } from 'vitest'
import { firstScreen } from './firstScreen'

const visitorHome = '/pages/browseMode/index/index'
const guide = '/pages/index/guide'
const login = '/pages/login/login'
const home = '/pages/index/index'

// They part only without consent: Android then goes to the visitor home, iOS only for a visitor.
// With consent, an unseen guide comes before the account, as in the fourth row.
test.each([
  // consent, refused before, guide seen, account → Android, iOS
  [false, false, false, false, visitorHome, guide],
  [false, true, true, true, visitorHome, visitorHome],
  [false, false, true, true, visitorHome, guide],
  [true, true, false, true, guide, guide],
  [true, false, true, false, login, login],
  [true, true, true, true, home, home],
])('consent %s, visitor %s, guide seen %s, account %s', (consent, visitor, guideSeen, hasAccount, onAndroid, onIos) => {
  const state = { consent, visitor, guideSeen, hasAccount }
  expect([firstScreen({ os: 'android', ...state }), firstScreen({ os: 'ios', ...state })]).toEqual([onAndroid, onIos])
})
