/*
 * Checks how the same stored record is read by the two flows, and how many steps and which type
 * code each kind of resumption has.
 */
import { describe, expect, it, vi } from 'vitest'
import { contacts, siteFacts, type Application } from './application'

// Hoisted above the imports, so that `location` exists before the modules that are loaded next.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://app/')))
const { opening, resumption } = await import('./flows')

describe('what a step shows of a stored record', () => {
  const entry = (name: string) => ({ name, post: '', contactInformation: '', remark: '' })
  it.each([
    ['opening', opening, 'b', 0],
    ['resumption', resumption, 'c', 1],
  ])('%s: of three contacts, and without holders', (_, { reading }, second, holders) => {
    // Of a, b and c the opening takes the second, b, and the resumption the last, c. The record
    // names no holders, which leaves the opening with none and the resumption with an empty one.
    const { contactInformation, passwordHolderInfo } = contacts.read({ contactInformation: ['a', 'b', 'c'].map(entry) }, reading)
    expect(contactInformation!.map(({ name }) => name)).toEqual(['a', second])
    expect(passwordHolderInfo).toHaveLength(holders)
    expect(contacts.read(undefined, reading).passwordHolderInfo).toHaveLength(1)
    expect(contacts.read({ contactInformation: [entry('a')] }, reading).contactInformation![1].name).toBe('')
  })

  it.each([
    ['nothing is chosen yet', undefined, ''],
    ['a draft without a choice', '', ''],
    ['as text', '1', 1],
    ['unknown to the server', null, 0],
  ])('the power supply, %s', (_, stored, shown) => {
    // Undefined stands for no record at all here, not for a record that lacks the field.
    const record = stored === undefined ? undefined : ({ filedAuxPowerSupply: stored } as Partial<Application>)
    expect(siteFacts.read(record, opening.reading).filedAuxPowerSupply).toBe(shown)
  })
})

// Two steps are the site and the pictures; six are the site and the five that follow it.
it.each([['暂停重服', 2, '3'], ['装修重服', 6, '2'], ['搬迁重服', 6, '1']])('%s takes %i steps and is sent as type %s', (title, steps, type) => {
  expect(resumption.steps({ title })).toHaveLength(steps)
  vi.stubGlobal('localStorage', { getItem: () => null })
  expect(resumption.send({}, { title }).params).toMatchObject({ storefrontInfoHeavyService: { heavyServiceType: type } })
})
