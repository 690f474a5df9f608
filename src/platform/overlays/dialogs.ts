import { computed, markRaw, nextTick, shallowReactive, watch, type Component } from 'vue'
import { alivePages, topPage, type Page } from '@/platform/pages/pages'

export interface Card {
  id: number
  /** the page it was opened on; it waits with its entries while another page lies over that one */
  page?: Page
  /** lies over every page, whatever opens */
  everywhere?: boolean
  component: Component
  props: Record<string, unknown>
  /** corner: a menu under the title button */
  place: 'center' | 'bottom' | 'top' | 'right' | 'corner'
  dismissible: boolean
  since: number
  done: (result?: unknown) => void
  /** set through `onCardBack` */
  back?: () => boolean
}

/** What lies over the pages: one toast, one waiting box, any number of cards. */
export const overlays = shallowReactive({
  /** `over`: px from the foot that it leaves free, if not the buttons there */
  toast: undefined as { text: string; icon?: 'success'; over?: number } | undefined,
  waiting: [] as { text: string; page?: Page }[],
  cards: [] as Card[],
})

export const isShown = ({ page, everywhere }: { page?: Page; everywhere?: boolean }) => everywhere || page === topPage.value
export const topCard = computed(() => overlays.cards.findLast(isShown))
export const waitingText = computed(() => overlays.waiting.findLast(isShown)?.text)

watch(alivePages, () => {
  for (const card of overlays.cards) if (card.page?.gone) card.done()
})

let toastTimer = 0
let tapped: Element | null = null
export const noteTap = ({ target }: Event) => void (tapped = (target as Element).closest('button, a'))

/** What was tapped where the toast appears stays in sight. */
function footOfToast() {
  if (!tapped?.isConnected) return 0
  const { top, bottom } = tapped.getBoundingClientRect()
  const covered = bottom > innerHeight - 150 && top < innerHeight - 70 && bottom - top < 150
  return covered ? innerHeight - top + 12 : 0
}

let firmUntil = 0
let lastId = 0

interface ToastOptions {
  ms?: number
  icon?: 'success'
  /** tells what the user can do: whatever is told right after waits until it has been read */
  firm?: boolean
  /** lies over the buttons at the foot: what stands above them has to stay in sight */
  low?: boolean
}

export function toast(text: string, options: ToastOptions = {}) {
  if (!text) return
  const { ms = 2000, icon, firm, low } = options
  clearTimeout(toastTimer)
  const early = firm ? 0 : firmUntil - performance.now()
  if (early > 0) {
    toastTimer = window.setTimeout(() => toast(text, options), early)
    return
  }
  if (firm) firmUntil = performance.now() + 1500
  overlays.toast = { text, icon, over: low ? undefined : footOfToast() }
  toastTimer = window.setTimeout(() => (overlays.toast = undefined), ms)
}

/** Shows a waiting box that keeps taps off the page, until the returned function is called. Waits that follow at once share it. */
export function showWaiting(text: string) {
  const entry = { text, page: topPage.value }
  overlays.waiting = [...overlays.waiting, entry]
  return () => void setTimeout(() => (overlays.waiting = overlays.waiting.filter((other) => other !== entry)))
}

/** Back to the button that opened something; a text field would bring the keyboard up again. */
export async function focusAgain(element: Element | null) {
  // What it stands on may still be hidden.
  await nextTick()
  if (element instanceof HTMLButtonElement) element.focus({ preventScroll: true })
}

interface CardOptions {
  place?: Card['place']
  /** a tap beside the card or the phone's back closes it with no result */
  dismissible?: boolean
  everywhere?: boolean
  /** closes the card with no result, once what it asks about has gone */
  until?: AbortSignal
}

/** Lays a component over the page; it ends with what the component emits as `done`. */
export function openCard<T>(component: Component, props: Record<string, unknown> = {}, options: CardOptions = {}) {
  // The keyboard would cover half of it.
  const opener = document.activeElement
  if (opener instanceof HTMLElement) opener.blur()
  return new Promise<T | undefined>((resolve) => {
    const card: Card = {
      id: ++lastId,
      page: options.everywhere ? undefined : topPage.value,
      everywhere: options.everywhere,
      component: markRaw(component),
      props,
      place: options.place ?? 'center',
      dismissible: options.dismissible ?? true,
      since: performance.now(),
      done(result) {
        if (!overlays.cards.includes(card)) return
        overlays.cards = overlays.cards.filter((other) => other !== card)
        resolve(result as T | undefined)
        void focusAgain(opener)
      },
    }
    overlays.cards = [...overlays.cards, card]
    options.until?.addEventListener('abort', () => card.done())
  })
}

/** For a card's setup: `back` answers true when it took the back press itself, or may not close yet. */
export function onCardBack(back: () => boolean) {
  overlays.cards.at(-1)!.back = back
}

function dismiss(card: Card) {
  if (!card.back?.() && card.dismissible) card.done()
}

/** The second half of a double tap lands beside the card that the first has opened. */
export function tapBeside(card: Card) {
  if (performance.now() - card.since > 400) dismiss(card)
}

/** True when a card took the back press. */
export function backOnCard() {
  const card = topCard.value
  if (card) dismiss(card)
  return !!card
}
