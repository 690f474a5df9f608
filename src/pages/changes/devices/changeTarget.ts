import { centrePage, type DocumentItem } from '@/domain/documents'

/** Where a row of the device changes leads: back into the form, on to the photos, or to what was sent. */
export function changeTarget(row: DocumentItem) {
  const { processNo: changeNo, processStepCode, secondType, secondStatus } = row
  const step = processStepCode.replace('device_change_', '')
  const record = { changeNo, secondStatus }
  if (secondType === 'SubtractDevices')
    return step === 'refuse' ? centrePage('devChange/reduceChangeOne', { changeNo }) : centrePage('devChange/reduceChangeDetail', record)
  if (step === 'refuse') return centrePage('devChange/addChange', { changeNo })
  if (step === 'info' || step === 'info_refuse')
    return centrePage('devChange/addChangeOne', { isBack: step === 'info' ? '1' : '2', modelData: JSON.stringify(row) })
  return centrePage(step === 'info_check' || step === 'finish' ? 'devChange/addChangeTwoDetail' : 'devChange/addChangeDetail', record)
}
