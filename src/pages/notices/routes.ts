/*
 * Ties the paths of the notice pages to their titles and to screens that are loaded on demand.
 * Both history paths load the same EventHistory.vue; `ofHost: true` is what makes it the history
 * of one host.
 */
import type { Route } from '@/platform/pages/route'

export default [
  { path: '/pages/index/otherMessage', title: '其他消息', screen: () => import('./OtherMessages.vue') },
  { path: '/pages/index/WBFMessage', title: '未布防提醒', screen: () => import('./UnarmedReminders.vue') },
  { path: '/pages/index/messageList', title: '通知', button: { text: '全部清空' }, screen: () => import('./NoticeCentre.vue') },
  { path: '/pages/applicationCenter/eventhistory/eventhistory', title: '报警历史', screen: () => import('./events/EventHistory.vue') },
  { path: '/pages/applicationCenter/eventhistory/details', title: '详情', screen: () => import('./events/EventDetail.vue') },
  { path: '/pages/applicationCenter/user/historyInfo', title: '历史记录', props: { ofHost: true }, screen: () => import('./events/EventHistory.vue') },
] satisfies Route[]
