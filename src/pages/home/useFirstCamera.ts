/*
 * Hands its caller a `cover` ref, empty at first, and `play`.
 */
import { ref, watch, type Ref } from 'vue'
import type { Scene } from './scenes'

export function useFirstCamera(scene: Ref<Scene | undefined>) {
  const cover = ref('')
  watch(scene, () => {})
  return { cover, play() {} }
}
