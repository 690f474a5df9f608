import { inject, onScopeDispose, type InjectionKey } from 'vue'
import * as pages from './pages'
import type { Page, PageHooks, Query } from './pages'
import type { Route } from './route'

export const pageKey: InjectionKey<Page> = Symbol('page')

/**
 * The page that a component stands on: what its window tells it, timers that end with it, and the
 * ways on from it. A late reply can't move the user: once another page lies on top, this page's
 * `openPage` and the like do nothing, and `goBack`, `finish`, `leaveAfter` and `redirectPage` close it beneath that one.
 */
export function usePage() {
  const page = inject(pageKey)
  if (!page) throw new Error('usePage() outside a page')
  const timers = new Set<number>()
  const isTop = () => pages.topPage.value === page

  function listen<Name extends keyof PageHooks>(name: Name) {
    return (hook: PageHooks[Name][number]) => {
      const hooks = page!.hooks[name] as unknown[]
      hooks.push(hook)
      onScopeDispose(() => hooks.splice(hooks.indexOf(hook), 1))
    }
  }
  let ended = false
  onScopeDispose(() => {
    ended = true
    timers.forEach((timer) => clearTimeout(timer))
  })

  return {
    query: page.query,
    route: page.route,
    isTop,
    /** on top, and the app not put away */
    isSeen: () => isTop() && !document.hidden,
    get gone() {
      return page.gone
    },
    onShow: listen('show'),
    onHide: listen('hide'),
    /** the indicator ends with the returned promise */
    onPullDown: listen('pullDown'),
    onReachBottom: listen('reachBottom'),
    onTitleButton: listen('titleButton'),
    onBeforeBack: listen('beforeBack'),
    setTitle: (title: string) => void (page.title = title),
    showBack: (shown: boolean) => void (page.back = shown),
    setButton: (button: Route['button']) => void (page.button = button),

    /** like setTimeout, but ends with the page; gives a function that stops it */
    after(ms: number, action: () => unknown) {
      if (ended) return () => {}
      const timer = window.setTimeout(() => {
        timers.delete(timer)
        action()
      }, ms)
      timers.add(timer)
      return () => {
        clearTimeout(timer)
        timers.delete(timer)
      }
    },
    every(ms: number, action: () => unknown) {
      if (ended) return () => {}
      const timer = window.setInterval(action, ms)
      timers.add(timer)
      return () => {
        clearInterval(timer)
        timers.delete(timer)
      }
    },

    /** The back key waits while something is sent: whoever left would find the pages below as they were, and do it again. */
    async hold<Result>(sending: Promise<Result>) {
      page.held++
      try {
        return await sending
      } finally {
        page.held--
      }
    },

    openPage: (address: string, query?: Query) => isTop() && pages.openPage(address, query),
    openForResult: <T>(address: string, query?: Query) =>
      isTop() ? pages.openForResult<T>(address, query) : Promise.resolve(undefined),
    redirectPage: (address: string, query?: Query) => (isTop() ? pages.redirectPage(address, query) : pages.closePage(page)),
    goBack: (count?: number) => pages.closePage(page, count),
    finish: (result: unknown) => pages.finish(page, result),
    /** the page's work is done: it takes no more taps, and has closed after this time (with the pages below it that `count` adds) */
    leaveAfter: (ms: number, count?: number) => pages.leaveAfter(page, ms, count),
    pressBack: () => isTop() && pages.pressBack('header'),
    relaunch: (address: string, query?: Query) => !page.gone && pages.relaunch(address, query),
    switchTab: (address: string) => !page.gone && pages.switchTab(address),
  }
}
