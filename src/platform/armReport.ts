import { registerPlugin } from '@capacitor/core'
import { isNative, os } from './os'

type Report = Record<string, string | number>

const module = registerPlugin<{ getArmStatusSuccess(report: Report): Promise<void>; setOrGetArmStatusFail(report: Report): Promise<void> }>('armReportModule')

const send = (name: 'getArmStatusSuccess' | 'setOrGetArmStatusFail') => (report: Report) => {
  if (isNative && os === 'ios') module[name](report).catch((error) => console.warn('arm report not taken', error))
}

/** iOS keeps a record of how commands to alarm hosts went; elsewhere nothing is kept. */
export const reportArmed = send('getArmStatusSuccess')
export const reportArmFailure = send('setOrGetArmStatusFail')
