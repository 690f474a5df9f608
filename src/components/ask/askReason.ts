import { ref, type Ref } from 'vue'
import { openCard } from '@/platform/overlays/dialogs'
import { topPage } from '@/platform/pages/pages'
import ReasonCard from './ReasonCard.vue'

export interface ReasonQuestion {
  title?: string
  placeholder?: string
  ok?: string
  cancel?: string
  max?: number
  /** gives the text that refuses the reason; the card then stays open */
  check?: (text: string) => string | undefined
  /** holds the typed text; without it the text is kept as long as the page lives */
  draft?: Ref<string>
}

const returned: ReasonQuestion = {
  title: '退回原因',
  placeholder: '请输入退回原因',
  ok: '确认退回',
  check: (text) => (text ? undefined : '请输入退回原因'),
}

export const cancellation: ReasonQuestion = {
  title: '作废原因',
  placeholder: '请输入作废原因(至少5个字)',
  ok: '确认作废',
  check: (text) => (!text ? '请输入作废原因' : text.trim().length < 5 ? '作废原因至少5个字' : undefined),
}

const drafts = new WeakMap<object, Map<string, Ref<string>>>()

function draftOf(title: string) {
  const page = topPage.value ?? {}
  const kept = drafts.get(page) ?? new Map<string, Ref<string>>()
  drafts.set(page, kept)
  const draft = kept.get(title) ?? ref('')
  kept.set(title, draft)
  return draft
}

/** Asks for a reason and gives it as typed, or nothing; asks why something is returned unless told otherwise. */
export function askReason(question: ReasonQuestion = returned) {
  const draft = question.draft ?? draftOf(question.title ?? returned.title!)
  return openCard<string>(ReasonCard, { question: { ...returned, check: undefined, ...question }, draft: { text: draft } })
}
