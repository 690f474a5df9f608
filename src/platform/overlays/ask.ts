import ActionSheet from './ActionSheet.vue'
import QuestionCard from './QuestionCard.vue'
import { openCard } from './dialogs'

export interface Question {
  title?: string
  text?: string
  /** a smaller grey line under the text, with an optional coloured lead-in */
  note?: string
  noteLead?: string
  ok?: string
  /** false leaves the button out */
  cancel?: string | false
  okColour?: string
  type?: 'success' | 'warn' | 'error' | 'info'
  picture?: boolean
  /** runs on "ok" while the card stays open; false keeps it open */
  onConfirm?: () => Promise<boolean | void>
  /** whether a tap beside the card counts as "no"; on unless told */
  dismissible?: boolean
  /** takes the question back, unanswered */
  until?: AbortSignal
}

export async function askUser({ dismissible, until, ...question }: Question) {
  return (await openCard<boolean>(QuestionCard, { question }, { dismissible, until })) === true
}

/** Gives the index of the chosen line, or -1; `danger` colours what can't be undone. */
export async function chooseLine(lines: (string | { text: string; danger?: boolean })[], title?: string) {
  return (await openCard<number>(ActionSheet, { lines: lines.map((line) => (typeof line === 'string' ? { text: line } : line)), title }, { place: 'bottom' })) ?? -1
}
