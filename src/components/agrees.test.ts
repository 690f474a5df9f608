/*
 * Compares one sent record with one found record through `agrees`; each row overrides a few found
 * fields and names the answer expected.
 */
import { expect, it } from 'vitest'
import { agrees } from './agrees'

const sent = { storeNo: 'HZ1', day: '2024-03-05', storeGpsx: '120.10', remark: '', pictures: ['/kms/1'], devices: [{ isMain: 0, quantity: 2 }] }
/**
 * Differs only in ways that must not count: a time after the day, '2' for 2, another `isMain`, no
 * `remark`.
 */
const found = { id: 7, storeNo: 'HZ1', day: '2024-03-05 00:00:00', storeGpsx: 120.1, pictures: ['/kms/1'], devices: [{ isMain: 1, quantity: '2', userName: '店' }] }

it.each([
  ['what the server adds or leaves out', {}, true],
  ['another site', { storeNo: 'HZ2' }, false],
  ['another day', { day: '2024-03-06 00:00:00' }, false],
  ['a remark that was not sent', { remark: '别人写的' }, false],
  ['another picture', { pictures: ['/kms/2'] }, false],
  ['one device more', { devices: [{ quantity: 2 }, { quantity: 1 }] }, false],
])('%s: %j', (_, changes, same) => expect(agrees(sent, { ...found, ...changes })).toBe(same))
