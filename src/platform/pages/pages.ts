import { computed, markRaw, shallowReactive, type Component } from 'vue'
import type { Route } from './route'

export type Query = Record<string, string | number | boolean | undefined>
type BackSource = 'header' | 'system'

type Hook = () => unknown
export interface PageHooks {
  show: Hook[]
  hide: Hook[]
  pullDown: Hook[]
  reachBottom: Hook[]
  titleButton: Hook[]
  /** false keeps the page open */
  beforeBack: ((source: BackSource) => boolean | Promise<boolean>)[]
}

export interface Page {
  id: number
  path: string
  query: Record<string, string>
  route: Route
  title: string
  button?: Route['button']
  /** shows or hides the bar's back arrow, whatever the route says */
  back?: boolean
  component?: Component
  failed: boolean
  gone: boolean
  /** its work is done and it closes soon, with so many pages in all */
  leaving?: number
  /** how many actions are under way that it has to wait for */
  held: number
  hooks: PageHooks
  answer?: (result: unknown) => void
}

const table = new Map<string, Route>()
let leaveApp: () => void = () => {}
let lastId = 0

/** Pages from the first to the top one; tab pages that were opened stay alive beside it. */
const state = shallowReactive({ stack: [] as Page[], tabs: [] as Page[], direction: 'forward' as 'forward' | 'back' | 'none' })

export const topPage = computed(() => state.stack.at(-1))
/** Always in the order of opening: a page that changes its place on the screen would lose its scroll and reload its web page. */
export const alivePages = computed(() => [...new Set([...state.tabs, ...state.stack])])
export const pageMove = computed(() => state.direction)
export const pageStack = () => state.stack as readonly Page[]

export function setUpPages(routes: Route[], leave: () => void) {
  for (const route of routes) table.set(route.path, route)
  leaveApp = leave
}

/** Takes "/pages/a/b?x=1", "../a/b" or "b", and gives the route with the decoded query. */
function readAddress(address: string, from = topPage.value?.path ?? '/') {
  const cut = address.indexOf('?')
  const path = cut < 0 ? address : address.slice(0, cut)
  const query: Record<string, string> = {}
  if (cut >= 0) for (const [name, value] of new URLSearchParams(address.slice(cut + 1))) query[name] = value
  return { path: new URL(path, `http://app${from}`).pathname, query }
}

function createPage(address: string, query: Query, answer?: Page['answer']): Page | undefined {
  const target = readAddress(address)
  const route = table.get(target.path)
  if (!route) {
    console.error('no such page', target.path)
    return undefined
  }
  for (const [name, value] of Object.entries(query)) if (value !== undefined) target.query[name] = String(value)
  const page: Page = shallowReactive({
    id: ++lastId,
    path: route.path,
    query: target.query,
    route,
    title: route.title ?? '',
    button: route.button,
    failed: false,
    gone: false,
    held: 0,
    hooks: { show: [], hide: [], pullDown: [], reachBottom: [], titleButton: [], beforeBack: [] },
    answer,
  })
  void loadScreen(page)
  return page
}

export async function loadScreen(page: Page) {
  page.failed = false
  try {
    const module = await page.route.screen()
    page.component = markRaw(module.default)
  } catch (error) {
    console.error('screen did not load', page.path, error)
    page.failed = true
  }
}

/** Fetches the code of screens that the user will probably open next. */
export function fetchScreens(addresses: string[]) {
  for (const address of addresses) table.get(readAddress(address).path)?.screen().catch(() => {})
}

function drop(pages: Page[]) {
  for (const page of pages) {
    if (state.tabs.includes(page)) continue
    page.gone = true
    page.answer?.(undefined)
  }
}

function put(page: Page | undefined, keep: number, direction: typeof state.direction) {
  if (!page) return
  const left = state.stack.slice(keep)
  state.direction = direction
  state.stack = [...state.stack.slice(0, keep), page]
  drop(left)
}

function openable(address: string, query: Query, answer?: Page['answer']) {
  const route = table.get(readAddress(address).path)
  if (!route?.tab) return createPage(address, query, answer)
  console.error('a tab page is switched to, not opened', route.path)
  return undefined
}

export function openPage(address: string, query: Query = {}) {
  put(openable(address, query), state.stack.length, 'forward')
}

/** Opens a picker or editor; ends with what it passes to `finish`, or nothing when the user goes back. */
export function openForResult<T>(address: string, query: Query = {}): Promise<T | undefined> {
  return new Promise((resolve) => {
    const page = openable(address, query, (result) => resolve(result as T | undefined))
    if (page) put(page, state.stack.length, 'forward')
    else resolve(undefined)
  })
}

export function redirectPage(address: string, query: Query = {}) {
  put(openable(address, query), Math.max(0, state.stack.length - 1), 'forward')
}

export function relaunch(address: string, query: Query = {}) {
  const page = createPage(address, query)
  if (!page) return
  const old = alivePages.value
  state.direction = 'none'
  state.tabs = page.route.tab ? [page] : []
  state.stack = [page]
  drop(old)
}

export function switchTab(address: string) {
  const { path } = readAddress(address)
  if (!table.get(path)?.tab) {
    console.error('not a tab page', path)
    return
  }
  const kept = state.tabs.find((tab) => tab.path === path)
  const page = kept ?? createPage(path, {})
  if (!page) return
  const left = state.stack.filter((entry) => entry !== page)
  state.direction = 'none'
  if (!kept) state.tabs = [...state.tabs, page]
  state.stack = [page]
  drop(left)
}

/**
 * Closes a page, and as many below it as make up `count`, wherever it lies: pages on top of it stay
 * open. The first page of all has nowhere to go back to.
 */
export function closePage(page: Page, count = 1) {
  const place = state.stack.indexOf(page)
  const left = state.stack.slice(Math.max(1, place - count + 1), place + 1)
  page.leaving = undefined
  if (!left.length) return
  state.direction = page === topPage.value ? 'back' : 'none'
  state.stack = state.stack.filter((entry) => !left.includes(entry))
  drop(left)
}

/** For a page whose work is done: it takes no more taps, and is gone after this time whatever lies over it by then. */
export function leaveAfter(page: Page, ms: number, count = 1) {
  if (page.gone || page.leaving) return
  page.leaving = count
  setTimeout(() => closePage(page, count), ms)
}

/** Closes a page and hands its result to the one that opened it. */
export function finish(page: Page, result: unknown) {
  const { answer } = page
  page.answer = undefined
  closePage(page)
  answer?.(result)
}

let asking = false

/** The back arrow or the phone's back: the page may hold it, a root page leaves the app. */
export async function pressBack(source: BackSource) {
  const page = topPage.value
  if (!page || asking || page.held) return
  if (page.leaving) return closePage(page, page.leaving)
  asking = true
  try {
    for (const hook of page.hooks.beforeBack) if (!(await hook(source))) return
  } finally {
    asking = false
  }
  if (topPage.value !== page) return
  if (page.route.root || state.stack.length === 1) leaveApp()
  else closePage(page, page.leaving)
}
