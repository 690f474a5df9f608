import { dial } from '@/platform/calls'
import { toast } from '@/platform/overlays/dialogs'

/** Calls the number, or tells that there is none. */
export function callNumber(number: string | number | undefined, emptyText = '无电话号码！') {
  const text = String(number ?? '').trim()
  if (text) dial(text)
  else toast(emptyText)
}
