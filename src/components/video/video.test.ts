/*
 * Pins down the rules behind the video screens with plain values, mounting no component: which
 * status codes count as online, how a camera finds its device and channel name, what a consent
 * answer stores and logs, and where playback starts. The cases share no changing state, so they
 * can run in any order.
 */
import { describe, expect, it } from 'vitest'
import { cameraRecords, isOnline } from './cameraRecords'
import { afterAnswer } from './consentRules'
import { alarmWindow, neighbour, recordingFrom } from './recordings'

describe('camera records', () => {
  it.each([[undefined, false], ['', false], [0, false], ['null', false], ['4', false], [4, false], ['1', true], [2, true]])('state %j', (status, online) =>
    expect(isOnline(status)).toBe(online))

  it('names a camera after the first channel of its device and number', () => {
    const camera = (serial: string, number: number) => ({ serial, number, online: true, cover: '' })
    const devices = {
      list: [{ devId: '7', devPlatid: 'J7' }, { devId: '8', devPlatid: 'J8' }],
      channellist: [
        { devId: '8', channelNumber: '001', channelName: '后门' },
        { devId: '7', channelNumber: '001', channelName: '收银台' },
        { devId: '7', channelNumber: '1', channelName: '仓库' },
        { devId: '7', channelNumber: '000', channelName: '总览' },
      ],
    }
    // Channels '001' and '1' of device 7 both mean number 1, and the earlier one wins; device 8's
    // '001' stands first but belongs to another serial. Without a channel the name is empty,
    // without a device the id is too.
    const found = cameraRecords([camera('J7', 1), camera('J7', 0), camera('J7', 2), camera('J9', 1)], devices)
    expect(found.map(({ devId, name }) => [devId, name])).toEqual([['7', '收银台'], ['7', '总览'], ['7', ''], ['', '']])
  })
})

it.each([
  // granted, opened from, phone; stored, logged
  [false, 'home', 'android', false, false],
  [false, 'list', 'android', false, true],
  [false, 'list', 'ios', false, false],
  [true, 'list', 'ios', true, true],
  [true, 'visitor', 'android', false, false],
  [true, 'cameras', 'android', true, false],
] as const)('answer %s from %s on %s', (granted, opener, os, store, log) =>
  expect(afterAnswer(granted, opener, os)).toEqual({ store, log }))

describe('recordings', () => {
  const recordings = [{ from: 10_000, until: 20_000, alarm: false }, { from: 50_000, until: 60_000, alarm: true }]
  // A recording's end is exclusive: 20_000 already moves on to the start at 50_000, and 60_000
  // finds nothing left.
  it.each([[0, 10_000], [15_000, 15_000], [20_000, 50_000], [60_000, undefined]])('from %i plays from %s', (time, from) =>
    expect(recordingFrom(recordings, time)?.from).toBe(from))
  // Going back from 55_000 restarts the current recording, but from 51_000, just after its start,
  // it reaches the previous one.
  it.each([[15_000, 1, 50_000], [55_000, 1, undefined], [55_000, -1, 50_000], [51_000, -1, 10_000], [11_000, -1, undefined]] as const)(
    'beside %i the way %i', (time, way, start) => expect(neighbour(recordings, time, way)).toBe(start))
})

it('plays the alarm with as many seconds before it as after it', () => {
  const { alarm, from, until } = alarmWindow('2026-03-05 21:04:09', 15)
  expect(new Date(alarm).getMinutes()).toBe(4)
  expect([alarm - from, until - alarm]).toEqual([15_000, 15_000])
})
