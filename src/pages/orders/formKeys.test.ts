/*
 * Guards the string keys by which rows and checks reach into a form. For each kind it builds the
 * handling form, the dispatch form and one form per combined step from empty input, then looks for
 * keys that the form lacks.
 */
import { expect, test, vi } from 'vitest'
import type { OrderKind } from '@/domain/orderKinds'
import { readCombined } from './combined/combinedDescription'
import { combinedDescriptions } from './combined/kinds'
import { orderDescriptions } from './detail/kinds'
import { emptyForm } from './dispatch/dispatchDescription'
import { dispatchDescriptions } from './dispatch/kinds'
import { readForm } from './orderDescription'

// Hoisted so that location exists before the imported modules are evaluated; a plain statement
// would run after the imports.
vi.hoisted(() => vi.stubGlobal('location', new URL('http://app/')))

/** Their values stand under the names of record fields, which the compiler doesn't know. */
test.each<OrderKind['key']>(['bus', 'deal', 'epc', 'repair', 'xj'])('rows and checks of %s name values that its forms have', (kind) => {
  const [handling, dispatch, combined] = [orderDescriptions[kind], dispatchDescriptions[kind], combinedDescriptions[kind]]
  const forms = [
    { form: readForm(handling, {}), fields: handling.fields({}), checks: handling.checks },
    { form: { ...emptyForm(), ...dispatch.start('') }, fields: dispatch.fields({}), checks: dispatch.checks },
    ...combined.steps.map(({ fields, checks }) => ({
      // The order's own plan of its zones is drawn by the page.
      form: { zone: undefined, ...readCombined(combined, {}, []) }, fields: fields([]), checks,
    })),
  ]
  for (const { form, fields, checks } of forms) {
    // The test is for presence, not value: zone passes although it is undefined. Comparing with an
    // empty array makes a failure list the missing keys.
    expect([...fields.map(({ key }) => key), ...checks.map(([key]) => key)].filter((key) => !(key in form))).toEqual([])
  }
})
