/**
 * The server fills fields that nobody has filled in with null. Records lose them, so that defaults and
 * "is it there" work; within a list the place stays.
 */
export function withoutNulls<Value>(value: Value): Value {
  if (value === null) return undefined as Value
  if (Array.isArray(value)) {
    for (const [place, entry] of value.entries()) value[place] = withoutNulls(entry)
  } else if (typeof value === 'object') {
    const record = value as Record<string, unknown>
    for (const key in record) {
      if (record[key] === null) delete record[key]
      else if (typeof record[key] === 'object') withoutNulls(record[key])
    }
  }
  return value
}
