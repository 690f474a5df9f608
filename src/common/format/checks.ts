/**
 * Tests whole texts against anchored patterns; a missing text counts as empty and fails.
 */
export const isPhone = (text = '') => /^1[3-9]\d{9}$/.test(text)

/** An 18-character resident identity number. */
export const isIdentityNumber = (text = '') =>
  /^[1-9]\d{5}[1-9]\d{3}(0\d|1[0-2])([012]\d|3[01])\d{3}[\dX]$/.test(text)

export const isLettersAndDigits = (text = '') => /^[A-Za-z0-9]+$/.test(text)
