/*
 * Starts the app: pages and the back button are set up first, then the root component is mounted,
 * and `launch` runs last.
 */
import { createApp } from 'vue'
import './style/tokens.css'
import './style/base.css'
import App from './App.vue'
import { Refusal } from '@/common/server/server'
import { leaveApp, onSystemBack } from './platform/device'
import { backOnCard } from '@/platform/overlays/dialogs'
import { pressBack, setUpPages } from '@/platform/pages/pages'
import { launch } from './start/launch'
import { routes } from './start/routes'

const developer = import.meta.env.MODE === 'development' ? await import('./start/developer') : undefined

setUpPages([...routes, ...(developer?.developerRoutes ?? [])], leaveApp)
// An open card takes the back press first; the page gets it only when `backOnCard` returns
// something falsy.
onSystemBack(() => void (backOnCard() || pressBack('system')))

const app = createApp(App)
app.config.errorHandler = (error) => {
  if (!(error instanceof Refusal)) console.error(error)
}
// Keeps a `Refusal` that nobody caught out of the console, as the handler above does for Vue.
addEventListener('unhandledrejection', (event) => {
  if (event.reason instanceof Refusal) event.preventDefault()
})
app.mount('#app')
void launch(developer?.askedPage())
