export const whats = { all: '全部', hosts: '主机', workers: '巡逻员' }

export interface Filter {
  what: keyof typeof whats
  /** of hosts: 0 any state, 1 armed, 2 disarmed, 3 unknown */
  arm: number
}

/** The types of what to look for; none means all of them. */
export function typesOf({ what, arm }: Filter): number[] {
  if (what === 'all') return []
  if (what === 'workers') return [0]
  return arm ? [arm] : [1, 2, 3]
}
