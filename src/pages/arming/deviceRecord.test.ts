/*
 * Checks the rules for a device's name and the reading of its record from JSON text.
 */
import { expect, test } from 'vitest'
import { nameProblem, readDevice } from './deviceRecord'

// The 34 characters starting with `_` break two rules; the forbidden character is reported before
// the length.
test.each([
  ['', '不能为空'],
  ['收银台-2 号"', undefined],
  ['店'.repeat(32), undefined],
  ['店'.repeat(33), '限32字内'],
  [`_${'店'.repeat(33)}`, '特殊字符'],
  ['前门，后门', '特殊字符'],
  ['a@b', '特殊字符'],
])('the name "%s"', (name, problem) => {
  if (problem) expect(nameProblem(name)).toContain(problem)
  else expect(nameProblem(name)).toBeUndefined()
})

test('both spellings give one record, and none without a device', () => {
  const known = { id: '7', name: '收银台', serial: 'J1', channel: 2, hostId: '9', isDevice: false }
  // '02' becomes the number 2, and the numeric id 7 becomes text.
  expect(readDevice(JSON.stringify({ dev_id: 7, channel_name: '收银台', dev_platid: 'J1', channel_number: '02', user_id: '9' }))).toEqual(known)
  expect(readDevice(JSON.stringify({ devId: '7', devName: '收银台', devPlatid: 'J1', cameraNum: 2, userId: '9' }))).toEqual(known)
  // 'null' is valid JSON, so it passes the parser and is turned away for its missing id.
  for (const text of ['', 'null', '{}', '{"devId":']) expect(readDevice(text)).toBeUndefined()
})
