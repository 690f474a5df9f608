/*
 * Maps the page paths of both flows and the two editors to lazily loaded screens. The name lists
 * must match `pages` in the flows, 'Forth' included, and `step` counts from 1 while `index` starts
 * at 0.
 */
import type { Route } from '@/platform/pages/route'

const at = '/pages/operateCenter'
const opening = () => import('./OpeningStep.vue')
const resumption = () => import('./ResumptionStep.vue')

export default [
  ...['One', 'Two', 'Three', 'Four', 'Five', 'Six'].map((name, index): Route =>
    ({ path: `${at}/outletsOpened${name}`, title: '网点开通', screen: opening, props: { step: index + 1 } })),
  ...['One', 'Two', 'Three', 'Forth', 'Five', 'Six'].map((name, index): Route =>
    ({ path: `${at}/RepeatApplication/Repeat${name}`, title: '', screen: resumption, props: { step: index + 1 }, button: index ? undefined : 'menu' })),
  { path: `${at}/outletsOpenedZJ`, title: '主机', screen: () => import('./HostEditor.vue') },
  { path: `${at}/outletsOpenedAddFQ`, title: '防区信息', screen: () => import('./ZoneEditor.vue') },
] satisfies Route[]
