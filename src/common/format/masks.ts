/** "138****1234"; anything shorter than a phone number shows as "-". */
export const maskPhone = (phone = '') =>
  phone.length >= 11 ? phone.replace(/\d{7,}/, (run) => `${run.slice(0, 3)}****${run.slice(-4)}`) : '-'

/**
 * Splits by code point, so a surrogate pair stays one letter. "ABCD" gives "A * *D".
 */
export function maskName(name = '') {
  const letters = [...name]
  if (!letters.length) return '-'
  return letters.length < 3 ? `${letters[0]} *` : letters[0] + ' *'.repeat(letters.length - 2) + letters.at(-1)
}

export const maskEmail = (address = '') =>
  address.length >= 11 ? address.replace(/^(.{0,3}).*@([^@]*)$/, '$1***@$2') : '-'
