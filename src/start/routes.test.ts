/*
 * Checks the joined route table for repeated paths and compares its tab routes with the pages the
 * tab bars link to.
 */
import { expect, test } from 'vitest'
import { tabBarLists } from '@/domain/tabs'
import { routes } from './routes'

test('no address leads to two pages', () => {
  const paths = routes.map(({ path }) => path)
  expect(paths.filter((path, index) => paths.indexOf(path) !== index)).toEqual([])
})

test('the tab bars lead to all tab pages and to no other', () => {
  // The set counts a page linked from several bars once.
  const linked = new Set(Object.values(tabBarLists).flat().map((tab) => tab.pagePath))
  const tabPages = routes.filter((route) => route.tab).map((route) => route.path)
  expect([...linked].toSorted()).toEqual(tabPages.toSorted())
})
