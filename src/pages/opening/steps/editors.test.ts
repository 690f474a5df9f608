/*
 * Checks the editors of hosts and of zones: what a host's form gives back, which complaint comes
 * first, and how zones are numbered and judged.
 */
import { describe, expect, it } from 'vitest'
import { failedChecks } from '@/components/form/fields'
import { hostChecks, hostForm, hostOf } from './hostForm'
import type { Host } from './sectorInfo'
import { nextZone, zoneFault } from './zones'

/**
 * Complete and valid, so that each case below has to state only what it changes.
 */
const host: Host = {
  hostModel: 'H1', userName: '林记', devPlantId: '57101001', installationPosition: '前台', transmissionMode: '手机卡,网线', ipAddress: '',
  mobileModePhone: '1440A', installMobileCardTime: '2024-03-05', is_company_card: '是', is_router: '否', fixed_line_phone: '', aSector: [{ devASector: 3, alarmSetting: '瞬时' }],
}

describe('a host', () => {
  it('comes back as it went, without the address that nobody enters', () => {
    const { ipAddress: _, ...same } = host
    expect(hostOf(hostForm(host), host.aSector)).toEqual(same)
  })

  // Mobile card gives way to telephone line: the card's number and the router answer are emptied
  // although the form still holds them, and the line's number stays until its own link goes.
  it('takes nothing back of a link that is no longer chosen', () => {
    const form = { ...hostForm(host), links: ['网线', '电话线'], fixed_line_phone: '0571' }
    expect(hostOf(form, [])).toMatchObject({ transmissionMode: '网线,电话线', mobileModePhone: '', is_router: '', fixed_line_phone: '0571' })
    expect(hostOf({ ...form, links: ['网线'] }, []).fixed_line_phone).toBe('')
  })

  // Only the text of the first failed check is compared, so the rows also fix the order: with
  // place and links both empty, the place is asked for first.
  it.each([
    [{}, undefined],
    [{ installationPosition: '', links: [] }, '请输入安装位置'],
    [{ links: [] }, '请选择传输方式'],
    [{ links: ['网线'], mobileModePhone: '', is_router: '' }, undefined],
    [{ mobileModePhone: '' }, '请输入无线手机卡号码'],
    [{ mobileModePhone: '144-0' }, '无线手机卡号码只能包含数字与字母'],
    [{ is_company_card: '', is_router: '' }, '请选择是否公司配卡'],
    [{ links: ['电话线'] }, '请输入固化电话线'],
  ])('with %j is told %s', (changes, text) => {
    expect(failedChecks(hostChecks, { ...hostForm(host), ...changes })[0]?.[2]).toBe(text)
  })
})

describe('zones', () => {
  const zone = (devASector: number, alarmSetting = '延时') => ({ devASector, alarmSetting })
  // The number follows the last zone, not the highest: after 9 and 2 comes 3. After 47 comes 47
  // again.
  it.each([[[], 1], [[zone(9), zone(2)], 3], [[zone(47)], 47]])('after %j comes %i', (zones, number) => {
    expect(nextZone(zones).devASector).toBe(number)
  })

  // A repeated number, as after 47, is refused here. A missing alarm setting is told before a
  // missing number.
  it.each([
    [[], '请先添加防区'],
    [[zone(0, ''), zone(1)], '请完善警情设定'],
    [[zone(0)], '请完善防区号'],
    [[zone(47), zone(47)], '防区号不能重复'],
    [[zone(9), zone(2)], undefined],
  ])('%j are told %s', (zones, text) => expect(zoneFault(zones)).toBe(text))
})
