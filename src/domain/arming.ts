import { storage } from '@/platform/storage'
import type { Landing } from './noticeKinds'

export type ArmState = 'armed' | 'disarmed' | 'unknown'

/** 1 armed, 0 disarmed, as number or text; an empty or missing code says nothing. */
export const armOf = (code: unknown): ArmState => ({ 0: 'disarmed', 1: 'armed' } as const)[String(code)] ?? 'unknown'

/** What a host is, and what was done to it. */
export const armWords: Record<ArmState, string> = { armed: '已布防', disarmed: '已撤防', unknown: '未知' }
export const armActs: Record<ArmState, string> = { armed: '布防', disarmed: '撤防', unknown: '未知' }
/** The colours of a state, by their role. */
export const armTones: Record<ArmState, string> = { armed: 'good', disarmed: 'warn', unknown: 'quiet' }
export const actOf = (on: boolean) => (on ? '布防' : '撤防')
export const stateAfter = (on: boolean): ArmState => (on ? 'armed' : 'disarmed')

/** "0" the whole account, "1" a host by its `userId`, "2" a device by its `dev_id`. */
export interface ArmTarget {
  idtype: '0' | '1' | '2'
  id: string
}

export const accountTarget = (accId: string): ArmTarget => ({ idtype: '0', id: accId })
export const hostTarget = (userId: string): ArmTarget => ({ idtype: '1', id: userId })
export const deviceTarget = (deviceId: string): ArmTarget => ({ idtype: '2', id: deviceId })

export interface ArmRecord {
  username?: string
  arm: number | string
  /** the last arming or disarming; a target that never had one has none */
  deviceOperationLog?: { operationName?: string; operationDate?: string; returnControlType?: number | string }
}

export interface ArmRecord {
  username?: string
  arm: number | string
  /** the last arming or disarming; a target that never had one has none */
  deviceOperationLog?: { operationName?: string; operationDate?: string; returnControlType?: number | string }
}

/** Kept with the chosen hosts once the user has decided to arm several together. */
const severalMark = '多设置回控的记忆'

export function keepSeveral(devChoose: string) {
  storage.set('devChoose', devChoose)
  storage.set('multipleDev', severalMark)
}

/** Where a device is armed: by itself, or among the hosts that the user arms together. */
export const armingPage = (dev_id: string, dev_first?: string): Landing =>
  storage.get('multipleDev') === severalMark
    ? { path: '/pages/index/multipleDefense', query: { devChoose: storage.get<string>('devChoose'), toType: '1', id: dev_id } }
    : { path: '/pages/index/defence', query: { dev_id, dev_first } }
