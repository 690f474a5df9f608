/*
 * Ties two tables together: a feature's flag without a switch on its permission's page fails here.
 */
import { expect, test } from 'vitest'
import { consentFeatures } from '@/domain/consentFeatures'
import { consentPage } from './consentPages'

test('every consent that a feature asks for can be taken back on the page of its permission', () => {
  for (const { flag, kind } of Object.values(consentFeatures)) {
    // Features without a flag are passed over.
    if (flag) expect(consentPage(kind).switches.map(([key]) => key)).toContain(flag)
  }
})
