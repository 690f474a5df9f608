export type ArmState = 'armed' | 'disarmed' | 'unknown'

/** 1 armed, 0 disarmed, as number or text; an empty or missing code says nothing. */
export const armOf = (code: unknown): ArmState => ({ 0: 'disarmed', 1: 'armed' } as const)[String(code)] ?? 'unknown'

/** What a host is, and what was done to it. */
export const armWords: Record<ArmState, string> = { armed: '已布防', disarmed: '已撤防', unknown: '未知' }
export const armActs: Record<ArmState, string> = { armed: '布防', disarmed: '撤防', unknown: '未知' }
/** The colours of a state, by their role. */
export const armTones = { armed: 'done', disarmed: 'waiting', unknown: 'over' } as const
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

/** Of a page for one target: without any id it is the whole account, an empty one is a mistake. */
export const targetOf = ({ userId, dev_id }: { userId?: string; dev_id?: string }, accId: string) =>
  userId ? hostTarget(userId) : dev_id ? deviceTarget(dev_id) : accountTarget(userId ?? dev_id ?? accId)

export interface ArmRecord {
  username?: string
  arm: number | string
  /** the last arming or disarming; a target that never had one has none */
  deviceOperationLog?: { operationName?: string; operationDate?: string; returnControlType?: number | string }
}
