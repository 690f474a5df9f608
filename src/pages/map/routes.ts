/*
 * Ties the paths of the circle, the electronic map, its search and the records to their screens.
 * Several paths share one: RegionalRecordMap and the three 'bottom' paths it lists as subViews all
 * load TrackMap, and the visitor's map loads the same screen as the full one, with the `visitor`
 * prop.
 */
import type { Route } from '@/platform/pages/route'

/**
 * Four routes use this, two of them for visitors; the import runs when `screen` is called.
 */
const map = () => import('./ElectronicMap.vue')
const track = () => import('./TrackMap.vue')

/**
 * The visitor's map lists fewer subViews than electronicMap: operateForMap, tipPermission and
 * chooseMap are absent.
 */
export default [
  { path: '/pages/defenseCircle/RegionalRecordList', title: '', bar: 'custom', darkStatusText: true, screen: () => import('./RegionRecords.vue') },
  {
    path: '/pages/defenseCircle/defenseCircle', title: '联防圈', root: true, tab: true, backButton: false, bounce: false, scrollbar: false,
    subViews: ['tipPermissionCircle'], screen: () => import('./CirclePage.vue'),
  },
  { path: '/pages/defenseCircle/search', title: '', bar: 'custom', darkStatusText: true, screen: () => import('./KeywordSearch.vue') },
  { path: '/pages/defenseCircle/RegionalRecordMap', title: '电子地图', subViews: ['bottomUserInfo', 'bottomTime', 'bottomselectHour'], screen: track },
  { path: '/pages/defenseCircle/mapDisplay', bar: 'custom', screen: map },
  { path: '/pages/defenseCircle/bottomUserInfo', title: '', screen: track },
  { path: '/pages/defenseCircle/bottomTime', title: '', screen: track },
  { path: '/pages/defenseCircle/bottomselectHour', title: '', screen: track },
  {
    path: '/pages/defenseCircle/electronicMap', title: '', root: true, tab: true, bar: 'custom',
    subViews: [
      'mapDisplay', 'operateForMap', 'search', 'left', 'bottomleft', 'bottomright', 'centerIcon',
      'centerSearch', 'bottomworker', 'bottomuser', 'topTip', 'tipPermission', 'chooseMap',
    ],
    screen: map,
  },
  {
    path: '/pages/browseMode/map/map', title: '', root: true, tab: true, bar: 'custom',
    subViews: [
      'mapDisplay', 'search', 'left', 'bottomleft', 'bottomright',
      'centerIcon', 'centerSearch', 'bottomworker', 'bottomuser', 'topTip',
    ],
    screen: map, props: { visitor: true },
  },
  { path: '/pages/browseMode/map/mapDisplay', bar: 'custom', screen: map, props: { visitor: true } },
] satisfies Route[]
