const isEmpty = (value: unknown) => value === undefined || value === null || value === '' || (Array.isArray(value) && !value.length)

/** Whether a record of the server says what was sent, as far as it tells. Days come back with a time, numbers as texts. */
export function agrees(sent: unknown, found: unknown): boolean {
  if (isEmpty(sent) || isEmpty(found)) return isEmpty(sent) && isEmpty(found)
  if (Array.isArray(sent)) return Array.isArray(found) && sent.length === found.length && sent.every((entry, place) => agrees(entry, found[place]))
  if (typeof sent === 'object') {
    const record = found as Record<string, unknown>
    // A device's kind is told by other codes than it was sent with.
    return Object.entries(sent!).every(([key, value]) => !(key in record) || key === 'isMain' || agrees(value, record[key]))
  }
  const [one, other] = [String(sent).trim(), String(found).trim()]
  return one === other || other.startsWith(`${one} `) || (one !== '' && Number(one) === Number(other))
}
