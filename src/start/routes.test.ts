import { expect, test } from 'vitest'
import { tabBarLists } from '@/domain/tabs'
import type { Route } from '@/platform/route'
import { routes } from './routes'

const count = (has: (route: Route) => unknown) => routes.filter(has).length

test('every page has its route and its role', () => {
  expect({
    paths: new Set(routes.map(route => route.path)).size,
    routes: routes.length,
    root: count(route => route.root),
    tab: count(route => route.tab),
    ownHeader: count(route => route.bar === 'custom'),
    noHeader: count(route => route.bar === 'off'),
    pullDown: count(route => route.pullDown),
    button: count(route => route.button),
    subViews: count(route => route.subViews),
  }).toEqual({
    paths: 250, routes: 250, root: 12, tab: 11, ownHeader: 36, noHeader: 2, pullDown: 6, button: 41, subViews: 8,
  })
})

test('the tab bars lead to all tab pages and to no other', () => {
  const linked = new Set(Object.values(tabBarLists).flat().map(tab => tab.pagePath))
  const tabPages = routes.filter(route => route.tab).map(route => route.path)
  expect([...linked].sort()).toEqual(tabPages.sort())
})
