import type { Route } from '@/platform/route'

export default [
  { path: '/pages/defenseCircle/RegionalRecordList', title: '', bar: 'custom', darkStatusText: true },
  {
    path: '/pages/defenseCircle/defenseCircle', title: '联防圈', root: true, tab: true, backButton: false, bounce: false, scrollbar: false,
    subViews: ['tipPermissionCircle'],
  },
  { path: '/pages/defenseCircle/search', title: '', bar: 'custom', darkStatusText: true },
  { path: '/pages/defenseCircle/RegionalRecordMap', title: '电子地图', subViews: ['bottomUserInfo', 'bottomTime', 'bottomselectHour'] },
  { path: '/pages/defenseCircle/mapDisplay', bar: 'custom' },
  { path: '/pages/defenseCircle/bottomUserInfo', title: '' },
  { path: '/pages/defenseCircle/bottomTime', title: '' },
  { path: '/pages/defenseCircle/bottomselectHour', title: '' },
  {
    path: '/pages/defenseCircle/electronicMap', title: '', root: true, tab: true, bar: 'custom',
    subViews: [
      'mapDisplay', 'operateForMap', 'search', 'left', 'bottomleft', 'bottomright', 'centerIcon',
      'centerSearch', 'bottomworker', 'bottomuser', 'topTip', 'tipPermission', 'chooseMap',
    ],
  },
] satisfies Route[]
