/** What a host reported, as the server sends it. */
export interface AlarmEvent {
  almevtid?: string
  evttype?: string
  evtdatetime?: string
  evtmemo?: string
  usrname?: string
  usraddr?: string
  userid?: string
  pnlactid?: string
  channelnum?: string
  zoneid?: string
  channelname?: string
  pic_url?: string
  syscode?: string
  atpos?: string
}

/** The event travels as JSON text, by some ways still encoded for an address. */
export function readAlarmEvent(text = ''): AlarmEvent | undefined {
  for (const read of [String, decodeURIComponent]) {
    try {
      const event = JSON.parse(read(text))
      if (event && typeof event === 'object') return event
    } catch {
      // The next way, or none.
    }
  }
  return undefined
}
