import type { Route } from '@/platform/pages/route'

/** Only in the development build: the page of shared controls, and `?open=<address>` to start anywhere. */
export const developerRoutes: Route[] = [
  { path: '/pages/developer/controls', title: '控件', screen: () => import('@/gallery/ControlGallery.vue') },
]

export const askedPage = () => new URLSearchParams(location.search).get('open') ?? ''
