/** A worker's leaving of their work area, as the server keeps it. */
export interface RegionRecord {
  createTime: string
  accId: string
  locusId: string
  workspaceName: string
  accName: string
}

const minute = 60_000

/** The query of the track map for the half hour around the leaving: five minutes before, twenty-five after. */
export function trackQuery({ createTime, accId, locusId, workspaceName, accName }: RegionRecord) {
  const left = new Date(createTime.replaceAll('-', '/')).getTime()
  return {
    accid: accId, terminalID: locusId, workplace: workspaceName, name: accName, pushType: '1',
    startTime: left - 5 * minute, endTime: left + 25 * minute,
  }
}
