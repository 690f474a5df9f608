import { computed, reactive } from 'vue'
import { useLoaded } from '@/components/useLoaded'
import { callServer, postServer } from '@/common/server/server'
import { account, readAccount } from '@/common/server/session'
import { toast } from '@/platform/overlays/dialogs'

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
  const { value, failed, load } = useLoaded(async () =>
    (await callServer<{ count?: number; workspaceAccounts?: WorkArea[] } | undefined>('getWorkspaceByAccId_Api', { accId: account().accId })) ?? {})
  // Whoever has no account works nowhere.
  if (!readAccount()) value.value = {}

  const duty = reactive({
    areas: computed(() => value.value?.workspaceAccounts ?? []),
    /** number of areas with duty, once known */
    onDuty: computed(() => value.value && Number(value.value.count ?? 0)),
    /** the area whose switch is under way */
    changing: '',
    failed,
    load,

    async change(area: WorkArea) {
      if (duty.changing) return
      duty.changing = area.spaceaccId
      try {
        const accWorkspaceType = Number(area.accWorkspaceType) === 0 ? 1 : 0
        const reply = await postServer('updWorkspaceTypeByAccId_Api', { spaceaccId: area.spaceaccId, accWorkspaceType })
        toast(reply.msg ?? '', Number(reply.code) === 200 ? { icon: 'success' } : {})
      } finally {
        // Without an answer as well: the switch shows what the server has.
        await load().finally(() => (duty.changing = ''))
      }
    },
  })
  return duty
}

export type Duty = ReturnType<typeof useDuty>
