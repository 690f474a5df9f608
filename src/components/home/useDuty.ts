import { reactive } from 'vue'
import { callServer, postServer } from '@/common/server'
import { account } from '@/common/session'
import { toast } from '@/platform/dialogs'

export interface WorkArea {
  spaceaccId: string
  workspaceId: string
  workspaceName: string
  /** 1 on duty, 0 off duty */
  accWorkspaceType: number | string
}

export const isOnDuty = (area?: WorkArea) => Number(area?.accWorkspaceType) === 1

/** The worker's areas and whether they are on duty there. */
export function useDuty() {
  const duty = reactive({
    areas: [] as WorkArea[],
    /** number of areas with duty, once known */
    onDuty: undefined as number | undefined,
    /** the area whose switch is under way */
    changing: '',

    async load() {
      const reply = await callServer<{ count?: number; workspaceAccounts?: WorkArea[] }>('getWorkspaceByAccId_Api', { accId: account().accId })
      duty.areas = reply?.workspaceAccounts ?? []
      duty.onDuty = Number(reply?.count ?? 0)
    },

    async change(area: WorkArea) {
      if (duty.changing) return
      duty.changing = area.spaceaccId
      try {
        const accWorkspaceType = Number(area.accWorkspaceType) === 0 ? 1 : 0
        const reply = await postServer('updWorkspaceTypeByAccId_Api', { spaceaccId: area.spaceaccId, accWorkspaceType })
        const done = Number(reply.code) === 200
        toast(reply.msg ?? '', done ? { icon: 'success' } : {})
        if (done) await duty.load()
      } finally {
        duty.changing = ''
      }
    },
  })
  return duty
}

export type Duty = ReturnType<typeof useDuty>
