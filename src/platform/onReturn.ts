import { onScopeDispose } from 'vue'

/** Runs when the app comes back to the foreground or the phone to its network, for as long as the screen lives. */
export function onReturn(action: () => unknown) {
  const seen = () => document.visibilityState === 'visible' && action()
  document.addEventListener('visibilitychange', seen)
  addEventListener('online', action)
  onScopeDispose(() => {
    document.removeEventListener('visibilitychange', seen)
    removeEventListener('online', action)
  })
}
