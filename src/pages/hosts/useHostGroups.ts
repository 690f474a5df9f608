/*
 * Loads a directory of host groups page by page and keeps the path of the levels entered. `load`
 * gets its rows from `find`, which asks for groups or for hosts and remembers the choice in
 * `holdsHosts` for the pages that follow, so a list has to begin with page 1. `enter` and `backTo`
 * change the path alone; the caller then asks for the new level by passing its group.
 */
import { shallowRef } from 'vue'
import type { PageOfRows } from '@/components/lists/usePagedRows'
import { listOf } from '@/common/server/listOf'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import { armMoment, learnArm } from '@/components/arming/armStates'
import { hostTarget } from '@/domain/arming'
import type { HostRecord } from '@/domain/hosts'

interface HostGroup {
  group_id: string
  group_name: string
  group_fmemo?: string
  usercount?: number | string
}
/** A row of the list; a group has a name of its own. */
export type HostOrGroup = Partial<HostRecord> & Partial<HostGroup>

/** The level of the directory that the list stands on; without groups, or with a keyword, it lists hosts. */
interface HostQuestion {
  group?: string
  keyword: string
  armstatus: string
  [name: string]: unknown
}

const root: HostGroup = { group_id: '0', group_name: '根目录' }

/** The groups on the way to the level that is shown. A level without groups holds hosts. */
export function useHostGroups(directory: boolean) {
  const path = shallowRef(directory ? [root] : [])
  let holdsHosts = false

  async function findHosts(number: number, size: number, { group = '', ...asked }: HostQuestion) {
    const { servicespId, accId } = account()
    // The named fields are taken out, so `others` holds just the additional ones; spread last in
    // the request, they win over fixed values such as `sort`.
    const { keyword, armstatus, openstatus, ...others } = asked
    const found = await callServer<{ list?: HostOrGroup[]; total?: number | string }>('fuzzySearchUserBySortByDistance_Api', {
      servicespid: servicespId, accid: accId, searchtype: '2', keyword, armstatus, paymentstatus: '', openstatus: openstatus ?? '', sort: '',
      groupid: keyword ? '' : group, limit: String(size), start: String(number - 1), ...others,
    })
    return { rows: listOf(found?.list), total: Number(found?.total ?? 0) }
  }

  async function find(number: number, size: number, asked: HostQuestion): Promise<PageOfRows<HostOrGroup>> {
    // Decided on page 1 only: a later page must come from the same call as the first.
    if (number === 1) holdsHosts = !asked.group || !!asked.keyword
    if (holdsHosts) return findHosts(number, size, asked)
    const level = await callServer<{ items?: HostOrGroup[]; itemsex?: HostOrGroup[]; total?: number | string }>('findgroupbyid_Api', {
      accid: account().accId, group_id: asked.group, limit: size, start: number - 1, user_arm: asked.armstatus,
    }, { toastMs: 1000 })
    const rows = [...listOf(level?.itemsex), ...listOf(level?.items)]
    // An empty page after the first is merely the end of the groups. An empty first page means a
    // level without groups, and the same question then goes to the host search.
    if (rows.length || number > 1) return { rows, total: Number(level?.total ?? rows.length) }
    holdsHosts = true
    return findHosts(number, size, asked)
  }

  async function load(number: number, size: number, asked: HostQuestion) {
    // Taken before the request, since the reply may describe states older than its arrival.
    const moment = armMoment()
    const found = await find(number, size, asked)
    // Rows without a userId, such as groups, have no arm state to learn.
    for (const { userId, userArm } of found.rows) if (userId) learnArm(hostTarget(userId), userArm, moment)
    return found
  }

  // The path is replaced and not pushed to, because a shallowRef only notices a new array.
  const enter = ({ group_id = root.group_id, group_name = '' }: HostOrGroup) => void (path.value = [...path.value, { group_id, group_name }])
  // The level at `index` stays as the last one: from three levels, index 1 leaves two.
  const backTo = (index: number) => void (path.value = path.value.slice(0, index + 1))
  return { path, load, enter, backTo }
}
