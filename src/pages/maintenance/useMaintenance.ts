/*
 * Runs the form that changes a site's data, whether for a new application or for one that came
 * back. Loading fills the form, from the server or from the returned record, then copies it as
 * `before` and has the draft follow its entries. Sending stores the pictures, reads the data anew
 * under the user's entries, and only then compares and commits. Each reading must end in `follow`,
 * or the copy and the draft would belong to older data.
 */
import { reactive } from 'vue'
import { agrees } from '@/components/agrees'
import { firstRows } from '@/components/documents/documentPages'
import { findArrived, type SentDocument } from '@/components/documents/findArrived'
import { storePictures } from '@/components/pictures/storePictures'
import { useDraft } from '@/components/useDraft'
import { useLoaded } from '@/components/useLoaded'
import { useSureSending } from '@/components/useSureSending'
import { useTapGuard } from '@/components/useTapGuard'
import { tellChange } from '@/common/changes'
import { callServer, Refusal, type CallOptions } from '@/common/server/server'
import { withoutNulls } from '@/common/server/withoutNulls'
import type { DocumentItem } from '@/domain/documents'
import { toast } from '@/platform/overlays/dialogs'
import { usePage } from '@/platform/pages/usePage'
import { entriesOf, formOf, isUnchanged, layEntries, maintenanceData, type MaintenanceData, type MaintenanceForm } from './maintenanceRecord'

interface Opened {
  /** "1" a new one, "2" one that came back, "3" a new one from the site's own page */
  type: string
  /** the site of a new one */
  storInfo?: string
  /** the record of one that came back */
  afterChangeInfo?: string
  /**
   * the number of one that came back; '' if left out, also in the draft's key
   */
  maintainNo?: string
}

export function useMaintenance({ type, storInfo, afterChangeInfo, maintainNo = '' }: Opened) {
  const page = usePage()
  const guard = useTapGuard({ pause: 0 })
  const again = type === '2'
  // Both arrive as JSON text; a missing or empty one counts as an empty object.
  const site = withoutNulls(JSON.parse((again ? afterChangeInfo : storInfo) || '{}'))
  /** one that came back, as it did */
  let returned: object = site
  // A returned record names the site's id `storeId`, the site itself names it `id`.
  let storeId = (again ? site.storeId : site.id) ?? ''

  const form = reactive<MaintenanceForm>(formOf(again ? site : {}))
  // The form as last read, undefined until the first `follow`.
  let before: MaintenanceForm | undefined
  // Site and number make the key, so a new application for 'HZ1' drafts under 'HZ1/' and never
  // meets the draft of a numbered one.
  const draft = useDraft<Record<string, string | number>>('maintenanceDrafts', `${site.storeNo}/${maintainNo}`)

  async function readSite(options?: CallOptions) {
    const { storeNo } = site
    const [found, hosts] = await Promise.all([
      callServer<Record<string, any>>('uniformQuery', { storeNo, code: 'storefront_info' }, { needsData: true, ...options }),
      callServer<{ list?: object[] } | undefined>('uniformQuery', { pageNum: 1, pageSize: 1000, storeNo, code: 'storefront_byStoreNo_userInfo' }, options),
    ])
    storeId = found.id ?? storeId
    // This replaces the site and host objects, so entries made from the form earlier still point
    // to the old ones.
    Object.assign(form, formOf({ ...found, hostData: hosts?.list }))
  }

  function follow() {
    // The JSON round trip cuts the copy loose from the reactive form, so later typing doesn't
    // reach it.
    before = JSON.parse(JSON.stringify(form))
    draft.follow(entriesOf(form), layEntries)
  }

  const { value: ready, failed, load } = useLoaded(async () => {
    if (!again) await readSite()
    follow()
    // Not awaited, so the form is ready without it.
    void sending.resume()
    return true
  })

  /** The site's applications; when one is sent again, those that aren't back with the user. */
  async function sentOnes(options: CallOptions) {
    const rows = await firstRows<DocumentItem>('storefrontQueryAppMaintainProcessList', { keyword: site.storeNo, filter: 0 }, options)
    // Sent again, an application whose step is 'refuse' or ends in '_refuse' is left out, likewise
    // with 'cancel'; 'refused' would stay. For a new one all rows count.
    return rows.filter(({ processStepCode }) => !again || !/(^|_)(refuse|cancel)$/.test(processStepCode)).map(({ processNo }) => processNo)
  }

  /** Without its number, which a new one gets there. */
  async function readRecord(number: string | number, options: CallOptions) {
    const { afterChangeInfo } = await callServer<{ afterChangeInfo?: Record<string, unknown> }>('storeFrontAppMaintainInfo', { maintainNo: number }, { ...options, needsData: true })
    const { maintainNo: _, ...record } = afterChangeInfo ?? {}
    // Undefined when the server gave no record, which `renew` turns into a Refusal before the form
    // is touched.
    return afterChangeInfo && record
  }

  /** What colleagues have changed since the form was opened stays. */
  const renew = () => draft.renew(async () => {
    const options = { busy: '加载中' }
    if (again) {
      const record = await readRecord(maintainNo, options)
      if (!record) throw new Refusal()
      returned = record
      Object.assign(form, formOf(record))
    } else await readSite(options)
    follow()
  })

  const sending = useSureSending<SentDocument<MaintenanceData>, { isBack?: boolean }>({
    name: `maintenance/${site.storeNo}/${maintainNo}`,
    once: again,
    find: (document, options) =>
      findArrived(document, { sent: sentOnes, read: readRecord, returned: again ? (how) => readRecord(maintainNo, how) : undefined }, options),
    done({ isBack }, _, late) {
      if (isBack) {
        // It has been looked at meanwhile, and waits to be put right.
        draft.accepted()
        return load()
      }
      draft.accepted()
      tellChange('documents', { kind: 'maintenance', number: maintainNo, storeNo: site.storeNo })
      toast(late ? '上次提交的内容已提交成功' : '提交成功', { icon: 'success', ms: late ? 3000 : 1000 })
      // Only type "1" waits here, as long as the plain toast stands.
      if (type === '1') page.leaveAfter(1000)
      else page.goBack(2)
    },
  })

  const send = guard(async () => {
    if (!ready.value || !(await sending.mayGoOn())) return
    await storePictures(form.hosts, { busy: '加载中' })
    // Storing pictures takes time in which the user may have moved to another page; nothing is
    // sent then.
    if (!page.isTop()) return toast('申请尚未提交，填写内容已保留')
    if (!(await page.hold(renew()))) return
    // Those that waited for the user's word have come into the form only now.
    await page.hold(storePictures(form.hosts, { busy: '加载中' }))
    // Must come after `renew`, which has just set `before` anew; against the older copy,
    // colleagues' changes would pass for the user's.
    if (!again && isUnchanged(form, before!)) return toast('网点信息无任何变更')
    const data: { maintainData: MaintenanceData; beforeData?: MaintenanceData } = { maintainData: maintenanceData(form, storeId, maintainNo) }
    if (!again) data.beforeData = maintenanceData({ ...before!, remark: '' }, storeId)
    // Asked before the commit, since afterwards the list could already hold the new application.
    const known = await sentOnes({ busy: '提交中' })
    await sending.send({ whole: data.maintainData, before: known, unchanged: again && agrees(data.maintainData, returned) }, async () => {
      await callServer('storeFrontAppInfoMainCommit', data, { busy: '提交中' })
      // Carries no `isBack`, which `done` reads as accepted.
      return {}
    })
  })

  const { restored, startAnew, waiting, takeWaiting } = draft
  return { site, form, ready, failed, restored, startAnew, waiting, takeWaiting, load, send, open: sending.open, lookAgain: sending.lookAgain }
}
