/** What differs between a form and its state before anything was entered. */
export function changesOf<Values extends object>(form: Values, before: Values): Partial<Values> | undefined {
  const changed = Object.entries(form).filter(([key, value]) => JSON.stringify(value) !== JSON.stringify(before[key as keyof Values]))
  return changed.length ? (Object.fromEntries(changed) as Partial<Values>) : undefined
}
