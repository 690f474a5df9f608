/*
 * Checks the design form's plain rules with no page and no server: how long a contract runs, which
 * check fails first, what the sums show, and how a form becomes a record and is read back. The
 * cases share one complete single-shop design and one set of chain fields laid over it, so a case
 * names just what it changes. The later tests build a record with newSiteRecord and hand it to
 * designOf or isStored as if the server had returned it.
 */
import { expect, test } from 'vitest'
import { failedChecks } from '@/components/form/fields'
import { virtualHost } from '@/domain/equipment'
import { contractMonths, costBasis, emptyDesign, newSiteChecks, renewalChecks, type Design } from './design'
import { sumsOf } from './price'
import { designOf, isStored, newSiteRecord, periodOf } from './designRecord'

// Months are strings as typed, and only the sum with given months is a number: '12' and '3' make
// 15, while '12' alone stays '12'.
test.each([
  ['paid and given', { baseMonths: '12', isGive: 0, giftMonths: '3' }, 15],
  ['nothing given', { baseMonths: '12', isGive: 1 }, '12'],
  ['given, but not how many', { baseMonths: '12', isGive: 0 }, ''],
  ['as before', { storedMonths: '24' }, '24'],
  ['paid anew', { storedMonths: '24', baseMonths: '12' }, '12'],
] as const)('a contract runs: %s', (_, entered, months) => {
  expect(contractMonths({ ...emptyDesign(0), ...entered })).toBe(months)
})

/**
 * It must pass every check of newSiteChecks.whole, or the cases below would report a failure other
 * than the one they set up.
 */
const whole: Design = {
  ...emptyDesign(0), storeName: '花店', storeAddress: '延安路', storeGpsx: 120.1, storeGpsy: 30.2, workspaceName: '上城', workspaceId: '1', storeType: 'storefront',
  isRent: 1, companyCode: 301, companyName: '安平', sbList: [virtualHost()], isOtherPlace: 0, serviceLevel: '一星', indemnityAmount: '0.00', projectCost: '300.00',
  baseMonths: '12', isGive: 1, months: '12', standardAmount: 840, amount: '1200.00', storePics: ['/kms/1.jpg'], constructionRemark: '无', remark: '无',
}
const spec = { frameSpecNo: 'KJ1-2' }
/**
 * Months and company cost are blank on purpose: the checks excuse a chain from both.
 */
const chain: Partial<Design> = { userType: 1, frameContractNo: 'KJ1', frameContractSpec: spec, months: '', standardAmount: '', amount: 3600 }

// Only the text of the first failed check is compared, so order counts. The case with a device of
// number 0 keeps a virtual host beside it, otherwise the missing host would be told first.
test.each([
  ['whole', {}, undefined],
  ['no position', { storeGpsx: '' }, '经纬度不能为空，请重新选择网点地址获取'],
  ['no host', { sbList: [{ ...virtualHost(), type: 1 }] }, '请至少选择一个主机'],
  ['none of a device', { sbList: [virtualHost(), { ...virtualHost(), type: 1, num: 0 }] }, '设备数量为0的设备不能添加'],
  ['no cost yet', { standardAmount: '' }, '公司成本不能为空'],
  ['a cost of nothing', { standardAmount: 0 }, undefined],
  ['a chain needs no months and no quote', chain, undefined],
  ['a chain without its contract', { ...chain, frameContractNo: '' }, '请选择框架合同'],
])('a new design, %s', (_, entered, text) => {
  expect(failedChecks(newSiteChecks.whole, { ...whole, ...entered })[0]?.[2]).toBe(text)
})

test('the cost is asked for without a host or pictures; a renewal runs for whole months', () => {
  expect(failedChecks(newSiteChecks.cost, { ...whole, isOtherPlace: '', storePics: [], standardAmount: '' }).map(([, , text]) => text)).toEqual(['请选择是否异地'])
  expect(failedChecks(renewalChecks.whole, { ...whole, months: '12.5' })[0]?.[2]).toBe('请输入整数的合同执行时长')
  // '300.00' and 300 are one number and the remark costs nothing, so neither makes the cost
  // outdated.
  expect(costBasis({ ...whole, projectCost: 300, remark: '急' })).toBe(costBasis(whole))
})

test('a single shop is told its cost and income, a chain its fee alone', () => {
  const shown = (form: Design) => sumsOf(form, { projectCost: 300, deviceCost: 0, serviceCost: 240 })
    .flatMap(({ label, amount, parts }) => [label + amount, ...parts.map((part) => part.join(''))])
  expect(shown(whole)).toEqual(expect.arrayContaining(['成本合计：￥840', '设备成本：￥0', '收入项：￥1200']))
  expect(shown({ ...whole, ...chain })).toContain('成本合计：￥300')
  // One total and its three parts make four lines; an income would add two more.
  expect(shown({ ...whole, ...chain })).toHaveLength(4)
})

test('a design is sent, and comes back into the form it was sent from', () => {
  const { design, device } = newSiteRecord({ ...whole, ...chain }, { contractNo: 'HT1' })
  expect(design).toMatchObject({ serviceMonth: '1', frameContractNo: 'KJ1', frameContractSpec: 'KJ1-2', contractNo: 'HT1', isRent: 1 })
  expect(newSiteRecord(whole, {}).design).not.toHaveProperty('frameContractNo')

  // The flat record serves as both halves of the stored answer. No start time is stored, so the
  // period begins with the given today.
  const back = designOf({ design: { ...design, frameContractSpec: spec, endTime: '2027-12-31 00:00:00' }, info: design, device: [{ ...device[0], isMain: 1 }] }, { today: '2026-03-05' })
  expect(back).toMatchObject({ userType: 1, period: '2026-03-05~2027-12-31', storeName: '花店', sbList: [{ type: 0, num: 1 }], storePics: ['/kms/1.jpg'] })
  expect(newSiteRecord(back, { contractNo: 'HT1' }).design).toEqual(design)
  expect(designOf({}).sbList).toEqual([])
  expect(periodOf(undefined, '2027-01-01')).toBe('--')
})

test.each<[string, Partial<Design>, Partial<Design>, boolean]>([
  ['as it was sent', {}, { amount: '1200' }, true],
  ['of a chain', chain, chain, true],
  ['of a chain with another size', chain, { ...chain, frameContractSpec: { frameSpecNo: 'KJ1-3' } }, false],
  ['with another remark', {}, { remark: '急' }, false],
  ['with one device more', {}, { sbList: [virtualHost(), virtualHost()] }, false],
])('a stored design is known again: %s', (_, entered, kept, same) => {
  // The stored side has numbers that the sent side leaves blank; blanks must not count as a
  // difference.
  const { design, device } = newSiteRecord({ ...whole, ...kept }, { contractNo: 'HT1', storeNo: 'HZ1' })
  const { frameContractSpec } = { ...whole, ...kept }
  // The site's own record gives that word another meaning.
  const info: object = { contractType: '0' }
  // The stored design's contractType 'create' has to win over the '0' of the site's record.
  expect(isStored(newSiteRecord({ ...whole, ...entered }, {}), { design: { ...design, frameContractSpec: frameContractSpec || undefined }, info, device })).toBe(same)
})
