/*
 * Checks the report steps of openings and resumptions without a server: what their `read` shows
 * for complete, partial and absent records, and what `send` hands to the call. The server module
 * is replaced by the single mock `sent`, whose last call the sending tests inspect.
 */
import { describe, expect, it, vi } from 'vitest'
import type { SiteReport, StoredReport } from './report'

// `vi.hoisted` runs before the imports are evaluated, so modules that look at `location` while
// loading find one.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://app/')))
/**
 * Hoisted as well, because the `vi.mock` factory is lifted above ordinary declarations and needs
 * this function.
 */
const sent = vi.hoisted(() => vi.fn())
vi.mock('@/common/server/server', () => ({ callServer: sent, postServer: sent }))
const { opening } = await import('./opening')
const { resumption } = await import('./resumption')
const { siteFacts } = await import('./reportSteps')

describe('what a step shows of a stored report', () => {
  const entry = (name: string) => ({ name, post: '', contactInformation: '', remark: '' })
  it.each([
    ['opening', opening({}), 'b', 0],
    ['resumption', resumption({ title: '装修重服' }), 'c', 1],
  ])('%s: of three contacts, and without holders', (_, { steps }, second, holders) => {
    // Contacts come last in both flows. The title 装修重服 matters here, as 暂停重服 would end with the
    // pictures.
    const contacts = steps.at(-1)!
    const { contactInformation, passwordHolderInfo } = contacts.read({ contactInformation: ['a', 'b', 'c'].map(entry) })
    expect(contactInformation!.map(({ name }) => name)).toEqual(['a', second])
    expect(passwordHolderInfo).toHaveLength(holders)
    // With no record at all both flows start with one empty holder; only a record lacking holders
    // tells them apart.
    expect(contacts.read().passwordHolderInfo).toHaveLength(1)
    expect(contacts.read({ contactInformation: [entry('a')] }).contactInformation![1].name).toBe('')
  })

  it.each([
    ['nothing is chosen yet', undefined, ''],
    ['a draft without a choice', '', ''],
    ['as text', '1', 1],
    ['unknown to the server', null, 0],
  ])('the power supply, %s', (_, stored, shown) => {
    // `undefined` stands for no record, which differs from a record whose field is null: the first
    // shows '', the second 0.
    const record = stored === undefined ? undefined : ({ filedAuxPowerSupply: stored } as Partial<SiteReport>)
    expect(siteFacts.read(record).filedAuxPowerSupply).toBe(shown)
  })
})

describe('what is sent', () => {
  vi.stubGlobal('localStorage', { getItem: () => null })
  it.each([['暂停重服', 2, '3'], ['装修重服', 6, '2'], ['搬迁重服', 6, '1']])('%s takes %i steps and goes as type %s', async (title, steps, type) => {
    const flow = resumption({ title })
    expect(flow.steps).toHaveLength(steps)
    await flow.send({})
    expect(sent.mock.lastCall![1]).toMatchObject({ storefrontInfoHeavyService: { id: '', heavyServiceNo: '', heavyServiceType: type } })
  })

  it('is named by the stored document alone', async () => {
    const stored: StoredReport = { id: '7', heavyServiceNo: 'CF7', storeNo: 'HZ1' }
    // The entered 'HZ2' replaces the stored 'HZ1', while `id` and `heavyServiceNo` come from the
    // stored report.
    await resumption({ title: '装修重服', id: '7' }).send({ storeNo: 'HZ2' }, stored)
    expect(sent.mock.lastCall![1]).toMatchObject({ storefrontInfoHeavyService: { id: '7', heavyServiceNo: 'CF7', storeNo: 'HZ2' } })
  })
})
