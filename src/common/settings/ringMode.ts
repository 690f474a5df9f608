import { changesOf } from '@/common/changesOf'
import { sendRingMode } from '@/platform/push/push'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { settingText } from './settingText'

const choices = ['once', 'thrice', 'always', 'custom'] as const

export interface RingMode {
  /** nothing: no sound at all */
  choice?: (typeof choices)[number]
  /** of the custom ring: how often, and how many seconds apart */
  count: string
  pause: string
}

/** "once,three times,continuous,custom,count,pause"; four values alone mean silence. */
export function parseRingMode(text: string): RingMode {
  const values = text.split(',').map((value) => value.trim())
  const flags = values.slice(0, 4)
  // Better a sound too many than an alarm that nobody hears.
  const choice = flags.every((flag) => flag === '0') ? undefined : choices[Math.max(0, flags.lastIndexOf('1'))]
  // The other rings carry zeros there.
  const [count, pause] = choice === 'custom' ? values.slice(4) : []
  return { choice, count: count || '1', pause: pause || '30' }
}

export function formatRingMode({ choice, count, pause }: RingMode) {
  const flags = choices.map((name) => (name === choice ? '1' : '0'))
  if (!choice) return flags.join(',')
  return [...flags, ...(choice === 'custom' ? [count, pause] : ['0', '0'])].join(',')
}

/** The length tells whether the phone rings, whatever the values are. */
export const isRinging = (text: string) => text.split(',').length !== 4

export const ringMode = settingText({
  storageKey: () => `soundmethod${account().accId}`,
  ask: async (options) => (await callServer<{ soundmethod?: string }>('querySoundMethod_Api', { accid: account().accId }, { toastMs: 1000, ...options }))?.soundmethod,
  send: (text, options) => callServer('setSoundMethod_Api', { accid: account().accId, accsoundmethod: text }, { toastMs: 1000, ...options }),
  busy: '提交中',
  parse: parseRingMode,
  format: formatRingMode,
  unset: '1,0,0,0,0,0',
  // Count and pause are nothing without the custom ring.
  lay: (now, value, before) => (now.choice === 'custom' ? { ...now, ...changesOf(value, before), choice: value.choice } : value),
  // iOS rings by itself while the app rests.
  tell: sendRingMode,
})
