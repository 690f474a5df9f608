import { onScopeDispose, ref } from 'vue'

/** How much of the window the on-screen keyboard covers, where it doesn't shrink the window itself. */
export function useKeyboardRoom() {
  const room = ref(0)
  const view = window.visualViewport
  const measure = () => (room.value = Math.max(0, Math.round(window.innerHeight - view!.height - view!.offsetTop)))
  view?.addEventListener('resize', measure)
  onScopeDispose(() => view?.removeEventListener('resize', measure))
  return room
}
