/*
 * Runs the page stack on fake timers over five bare routes, checking delayed closing, back presses
 * and results. The stack is module state that outlives a test, so each one starts by rebuilding
 * home, list, form.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { closePage, finish, leaveAfter, openForResult, openPage, pageStack, pressBack, relaunch, setUpPages, topPage } from './pages'

const screen = async () => ({ default: {} })
setUpPages(['/home', '/list', '/form', '/step', '/notice'].map((path) => ({ path, screen })), () => {})
const open = () => pageStack().map(({ path }) => path.slice(1)).join(' ')

beforeEach(() => {
  vi.useFakeTimers()
  relaunch('/home')
  openPage('/list')
  openPage('/form')
})

// With count 9 the form's place is 2, so the cut would start at -6; it is raised to 1 and home
// stays.
test.each([
  ['on top', [], 1, 'home list'],
  ['on top, with the page below', [], 2, 'home'],
  ['never the first page', [], 9, 'home'],
  ['under another page', ['/notice'], 1, 'home list notice'],
  ['with the page below, under others', ['/notice', '/step'], 2, 'home notice step'],
])('a page whose work is done closes: %s', (_, over, count, left) => {
  leaveAfter(topPage.value!, 1000, count)
  for (const path of over) openPage(path)
  vi.advanceTimersByTime(999)
  expect(pageStack()).toHaveLength(3 + over.length)
  vi.advanceTimersByTime(1)
  expect(open()).toBe(left)
})

test('a back press in that time goes the whole way at once, and no further', async () => {
  openPage('/step')
  const page = topPage.value!
  // This hook would refuse, but a page already leaving closes without asking it.
  page.hooks.beforeBack.push(() => false)
  leaveAfter(page, 1000, 2)
  await pressBack('system')
  expect(open()).toBe('home list')
  // The timer still fires, finds the page no longer in the stack and closes nothing.
  vi.advanceTimersByTime(1000)
  expect(open()).toBe('home list')
})

test('a result reaches the opener although another page has come on top', async () => {
  const result = openForResult('/step')
  const page = topPage.value!
  openPage('/notice')
  finish(page, 7)
  closePage(page)
  expect(await result).toBe(7)
  expect(open()).toBe('home list form notice')
})
