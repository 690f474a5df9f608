import type { AlarmEvent } from './dispatchDescription'

/** The event travels as JSON text, by some ways still encoded for an address. */
export function readAlarmEvent(text = ''): AlarmEvent | undefined {
  for (const read of [String, decodeURIComponent]) {
    try {
      const event = JSON.parse(read(text))
      if (event && typeof event === 'object') return event
    } catch {
      // The next way, or none: the form then starts empty.
    }
  }
  return undefined
}
