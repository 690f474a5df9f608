/** Counts an event at the usage statistics; nothing waits for it and its failure is of no matter. */
export function reportEvent(event: string, fields: Record<string, unknown>) {
  const address = import.meta.env.VITE_STATISTICS_ADDRESS
  if (address) navigator.sendBeacon(address, JSON.stringify({ event, ...fields }))
}
