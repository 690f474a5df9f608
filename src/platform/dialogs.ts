import { markRaw, shallowReactive, type Component } from 'vue'

export interface Card {
  id: number
  component: Component
  props: Record<string, unknown>
  place: 'center' | 'bottom' | 'top' | 'right'
  dismissible: boolean
  done: (result?: unknown) => void
  /** set by a card with steps of its own: true when it took the back press itself */
  back?: () => boolean
}

/** What lies over the pages: one toast, one waiting box, any number of cards. */
export const overlays = shallowReactive({
  toast: undefined as { text: string; icon?: 'success' } | undefined,
  waiting: [] as { text: string }[],
  cards: [] as Card[],
})

let toastTimer = 0
let lastId = 0

export function toast(text: string, { ms = 2000, icon }: { ms?: number; icon?: 'success' } = {}) {
  if (!text) return
  clearTimeout(toastTimer)
  overlays.toast = { text, icon }
  toastTimer = window.setTimeout(() => (overlays.toast = undefined), ms)
}

/** Shows a waiting box that keeps taps away, until the returned function is called. */
export function showWaiting(text: string) {
  const entry = { text }
  overlays.waiting = [...overlays.waiting, entry]
  return () => void (overlays.waiting = overlays.waiting.filter((other) => other !== entry))
}

interface CardOptions {
  place?: Card['place']
  /** a tap beside the card or the phone's back closes it with no result */
  dismissible?: boolean
}

/** Lays a component over the page; it ends with what the component emits as `done`. */
export function openCard<T>(component: Component, props: Record<string, unknown> = {}, options: CardOptions = {}) {
  return new Promise<T | undefined>((resolve) => {
    const card: Card = {
      id: ++lastId,
      component: markRaw(component),
      props,
      place: options.place ?? 'center',
      dismissible: options.dismissible ?? true,
      done(result) {
        if (!overlays.cards.includes(card)) return
        overlays.cards = overlays.cards.filter((other) => other !== card)
        resolve(result as T | undefined)
      },
    }
    overlays.cards = [...overlays.cards, card]
  })
}

export function closeCards() {
  for (const card of overlays.cards) card.done()
}

/** True when a card took the back press. */
export function backOnCard() {
  const card = overlays.cards.at(-1)
  if (card?.back?.()) return true
  if (card?.dismissible) card.done()
  return !!card
}
