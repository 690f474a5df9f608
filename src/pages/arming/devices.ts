import type { Device } from './severalRun'

/** The chosen devices travel as JSON text; a spoilt one counts as none. */
export function readDevices(text: string): Device[] {
  try {
    const found: unknown = JSON.parse(text)
    return Array.isArray(found) ? found.filter((device) => device?.dev_id && device.dev_id !== 'all') : []
  } catch {
    return []
  }
}
