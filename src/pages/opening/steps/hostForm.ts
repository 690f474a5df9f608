/*
 * Turns an alarm host into an editable form and back, and describes the rows and checks of that
 * form. `hostForm` splits the comma-joined `transmissionMode` into the list `links`; `hostOf`
 * joins it again and takes the zones as a second argument, since the form does not carry them. The
 * predicates `hasCard` and `hasLine` decide which rows are shown, which checks apply and which
 * fields are blanked on the way back, so a rule about a link belongs in them.
 */
import { isLettersAndDigits } from '@/common/format/checks'
import type { FieldRow, FormCheck } from '@/components/form/fields'
import type { Host } from './sectorInfo'

/**
 * These texts are stored joined by ",", so none may contain a comma, and `hasCard` and `hasLine`
 * compare with the same literals.
 */
export const links = ['网线', '手机卡', '电话线']

/** A host while it is edited; `links` in the order in which they were chosen. */
type HostForm = Omit<Host, 'transmissionMode' | 'ipAddress' | 'aSector'> & { links: string[] }

const ofCard = ['mobileModePhone', 'installMobileCardTime', 'is_company_card', 'is_router'] as const
const has = (link: string) => (form: { links?: string[] }) => !!form.links?.includes(link)
const hasCard = has('手机卡')
const hasLine = has('电话线')

export function hostForm(host: Host): HostForm {
  const { hostModel, userName, devPlantId, installationPosition, mobileModePhone, installMobileCardTime, is_company_card, is_router, fixed_line_phone } = host
  // '网线,手机卡' becomes two links. Splitting an empty mode gives [''], which `filter(Boolean)` turns
  // into [] so that the length check on `links` can fail.
  return {
    hostModel, userName, devPlantId, installationPosition, mobileModePhone, installMobileCardTime, is_company_card, is_router, fixed_line_phone,
    links: (host.transmissionMode ?? '').split(',').filter(Boolean),
  }
}

/** What belongs to a link that is not chosen stays on the page only. */
export function hostOf({ links: chosen, ...form }: HostForm, aSector: Host['aSector']): Host {
  // The spread makes a new object, so the blanking below leaves the edited form with its card and
  // line entries.
  const host = { ...form, transmissionMode: chosen.join(','), aSector }
  if (!hasCard({ links: chosen })) for (const field of ofCard) host[field] = ''
  if (!hasLine({ links: chosen })) host.fixed_line_phone = ''
  return host
}

const answers = ['是', '否'].map((desc) => ({ code: desc, desc }))

export const hostFields: FieldRow<HostForm>[] = [
  { key: 'installationPosition', label: '安装位置', control: 'text', required: true, placeholder: '请输入具体安装位置' },
  { key: 'hostModel', label: '主机型号', control: 'text', readonly: true },
  { key: 'links', label: '通讯传输方式（多选）', control: 'pick', required: true },
  { key: 'mobileModePhone', label: '无线手机卡号码', control: 'text', required: true, max: 20, shown: hasCard },
  { key: 'installMobileCardTime', label: '安装手机卡日期', control: 'date', required: true, shown: hasCard },
  { key: 'is_company_card', label: '是否公司配卡', control: 'option', required: true, options: answers, shown: hasCard },
  { key: 'is_router', label: '是否4G路由器', control: 'option', required: true, options: answers, shown: hasCard },
  { key: 'fixed_line_phone', label: '固话联网电话', control: 'tel', required: true, shown: hasLine },
]

/**
 * Passes at once when the link is not chosen, so hidden fields cannot block the form.
 */
const given = (needed: (form: HostForm) => boolean, field: keyof HostForm) => (form: HostForm) => !needed(form) || !!form[field]

export const hostChecks: FormCheck<HostForm>[] = [
  ['installationPosition', (form) => !!form.installationPosition, '请输入安装位置'],
  ['links', (form) => form.links.length > 0, '请选择传输方式'],
  ['mobileModePhone', given(hasCard, 'mobileModePhone'), '请输入无线手机卡号码'],
  ['mobileModePhone', (form) => !hasCard(form) || isLettersAndDigits(form.mobileModePhone), '无线手机卡号码只能包含数字与字母'],
  ['installMobileCardTime', given(hasCard, 'installMobileCardTime'), '请选择安装手机卡日期'],
  ['is_company_card', given(hasCard, 'is_company_card'), '请选择是否公司配卡'],
  ['is_router', given(hasCard, 'is_router'), '请选择是否有4G路由器'],
  ['fixed_line_phone', given(hasLine, 'fixed_line_phone'), '请输入固化电话线'],
]
