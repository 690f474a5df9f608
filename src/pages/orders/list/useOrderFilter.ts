/*
 * Keeps the filter of an order list and turns it into the parameters of the list's query. The work
 * areas are read once at the start and feed the options; open lets the user change the values, and
 * question reads them whenever the list loads. Areas are held apart from the other values, in
 * confirmed, because "nothing chosen yet" and "none chosen" lead to different queries.
 */
import { computed, reactive, ref, shallowRef, type Ref } from 'vue'
import { emptyFilter, type FilterSection } from '@/components/lists/filters'
import { openFilter } from '@/components/lists/openFilter'
import { quickWindows } from '@/common/quickWindow'
import { callServer } from '@/common/server/server'
import { account } from '@/common/server/session'
import type { OrderListDescription } from './orderLists'

interface WorkArea {
  workspaceId: string | number
  workspaceName: string
  accWorkspaceType: number | string
}

const isOnDuty = ({ accWorkspaceType }: WorkArea) => String(accWorkspaceType) === '1'

/**
 * Until areas have been confirmed, the list is that of the areas where the worker is on duty.
 * `areasOffered`: areas count only where they can be seen.
 */
export function useOrderFilter({ onSite, expectedVisits }: OrderListDescription, areasOffered: Ref<boolean>) {
  const areas = shallowRef<WorkArea[]>([])
  // Undefined until the user decides, and then question falls back to the areas on duty; an empty
  // array is a decision too and sends no areas.
  const confirmed = ref<WorkArea['workspaceId'][]>()

  const sections = computed<FilterSection[]>(() => {
    const quick: FilterSection = { kind: 'always', name: 'quick', title: '快捷筛选', options: quickWindows, range: 'sent' }
    const sent: FilterSection = { kind: 'dateRange', name: 'sent', title: '派单时间', exact: true }
    const expected: FilterSection = { kind: 'dateRange', name: 'expected', title: '期望上门时间', exact: true, shown: () => expectedVisits }
    const options = areas.value.map((area) => ({ code: String(area.workspaceId), desc: area.workspaceName, on: isOnDuty(area) }))
    const places: FilterSection = {
      kind: 'many',
      name: 'areas',
      title: '工作区',
      legend: ['当前在岗', '当前离岗'],
      options,
      shown: () => areasOffered.value && options.length > 0,
    }
    // All four sections are returned in either order, and shown keeps the unwanted ones from the
    // user.
    return expectedVisits ? [expected, sent, quick, places] : [quick, places, sent, expected]
  })
  const values = reactive(emptyFilter(sections.value))

  // The areas on duty that apply by default don't count as a filter; only confirmed ones do, and
  // only while areas are offered.
  const filtered = computed(() =>
    [...values.quick, ...values.sent, ...values.expected].some(Boolean) || (areasOffered.value && !!confirmed.value?.length))

  /** The list waits for it; without an answer it goes on without areas. */
  async function loadAreas() {
    // Without areas the options stay empty, which also hides their section.
    if (!onSite) return
    const { workspaceAccounts } = await callServer<{ workspaceAccounts?: WorkArea[] }>('getWorkspaceByAccId_Api', { accId: account().accId }, { silent: true, needsData: true })
    areas.value = workspaceAccounts ?? []
  }

  function question() {
    const onDuty = areas.value.filter(isOnDuty).map(({ workspaceId }) => workspaceId)
    const [expectStarttime, expectEndtime] = values.expected
    return {
      starttime: values.sent[0],
      endtime: values.sent[1],
      workspaceIds: areasOffered.value ? (confirmed.value ?? onDuty) : [],
      ...(expectedVisits && { expectStarttime, expectEndtime }),
    }
  }

  /** True when the list is to load anew. */
  async function open() {
    const chosen = await openFilter(sections.value, values, { resetStays: true, ok: '确认' })
    if (!chosen) return false
    Object.assign(values, chosen)
    // Codes in the filter are strings, while ids may be numbers. Going through the areas gives
    // back the ids as the server sent them: 7 is offered as '7' and confirmed as 7.
    confirmed.value = areas.value.map(({ workspaceId }) => workspaceId).filter((id) => values.areas.includes(String(id)))
    return true
  }

  // Sets an empty array and not undefined, so the areas on duty don't come back after a clear.
  const dropAreas = () => void (confirmed.value = [])

  function clear() {
    Object.assign(values, emptyFilter(sections.value))
    dropAreas()
  }

  // The reading begins when useOrderFilter is called, and areasRead is fulfilled even if it fails,
  // so waiting for it needs no catch.
  return { filtered, areasRead: loadAreas().catch(() => {}), question, open, clear, dropAreas }
}
