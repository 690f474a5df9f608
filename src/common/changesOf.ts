/** What differs between a form and its state before anything was entered. */
export function changesOf<Values extends object>(form: Values, before: Values): Partial<Values> | undefined {
  const changed = Object.entries(form).filter(([key, value]) => JSON.stringify(value) !== JSON.stringify(before[key as keyof Values]))
  return changed.length ? (Object.fromEntries(changed) as Partial<Values>) : undefined
}

/** Which of these fields somebody else has changed since, to something else. What they held `before` may not be known. */
export function changedByBoth(now: object, changes: object, before: object) {
  const [text, mine, old] = [now, changes, before].map((values) => (field: string) => JSON.stringify((values as Record<string, unknown>)[field]))
  return Object.keys(changes).filter((field) => ![undefined, text(field)].includes(old(field)) && mine(field) !== text(field))
}

/**
 * For `useDraft`, of a form whose entries belong together: when others have changed one of them since, all wait.
 * What is `reckoned` from the entries, or follows from them, is nobody's.
 */
export const layTogether = <Values extends object>(...reckoned: (keyof Values & string)[]) =>
  (now: Values, changes: Partial<Values>, before: Partial<Values>) =>
    !changedByBoth(now, changes, before).some((field) => !(reckoned as string[]).includes(field)) && Object.assign(now, changes)
