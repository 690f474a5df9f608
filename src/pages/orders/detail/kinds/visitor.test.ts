/*
 * Takes one engineering order through a visitor's checks and then through the record that would be
 * sent. The form is read once and filled step by step, and the records at the end are made from
 * that same form, so the steps depend on each other.
 */
import { expect, test, vi } from 'vitest'
import { failedChecks } from '@/components/form/fields'
import type { Account } from '@/common/server/session'
import { describeOrder } from './'
import { readForm, type HandlingForm } from '../../orderDescription'

// Hoisted above the imports, since modules loaded by them may read location.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://app/')))

const epc = describeOrder('epc', 'visitor')
const order = { turn_up: '1', turn_up_state: '0', epc_gpsx: '120.1', epc_gpsy: '30.1', epc_address: '望江路', epc_showid: 'GC1', epc_type: '7' }

test('a visitor finishes engineering without arrival, and sends only the place of a sign-in made just now', () => {
  const form = readForm(epc, order)
  const answers: [string, Partial<HandlingForm>][] = [
    ['施工日期不能为空', { epc_date: '2025-03-07' }],
    ['施工完成日期不能为空', { epc_finishtime: '2025-03-07 10:00:00' }],
    ['任务描述不能为空', { epc_taskmemo: '安装' }],
    ['至少上传一张图片', { photos: [{ path: '/kms/a.jpg', time: '' }] }],
    ['备注不能为空', { epc_note: '正常' }],
  ]
  // The message belongs to the first check still failing, so the answers must stand in the order
  // of the checks.
  for (const [message, answer] of answers) {
    expect(failedChecks(epc.checks, form)[0]?.[2]).toBe(message)
    Object.assign(form, answer)
  }
  expect(failedChecks(epc.checks, form)).toEqual([])

  // Going through JSON drops the keys whose value is undefined, so a coordinate left out shows as
  // a missing property.
  const record = (now: HandlingForm) => JSON.parse(JSON.stringify(epc.record({
    formId: '7', order, form: now, me: { accId: '1004' } as Account, finishing: false, opened: { x: '0', y: '0', address: '' }, now: new Date(),
  })))
  expect(record(form)).toMatchObject({ epc_address: '望江路', turn_up_state: '0', epc_showid: '' })
  expect(record(form)).not.toHaveProperty('epc_gpsx')
  expect(record({ ...form, gpsx: '120.2', gpsy: '30.2' })).toMatchObject({ epc_gpsx: '120.2', epc_gpsy: '30.2' })
})
