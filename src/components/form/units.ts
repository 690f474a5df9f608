export const digits = (text: string) => text.replace(/\D/g, '')

/** Digits and one point. */
export function decimal(text: string) {
  const [whole = '', ...rest] = text.replace(/[^\d.]/g, '').split('.')
  return rest.length ? `${whole}.${rest.join('')}` : whole
}

/** An amount while it is typed: digits, one point, at most two decimals after a digit. */
export function money(text: string) {
  const amount = decimal(text.replace(/[^\d.]/g, '').replace(/^\./, ''))
  return amount.replace(/^(\d+\.\d\d)\d+$/, '$1')
}

/** An amount once its field is left: exactly two decimals, or nothing. */
export function fullMoney(text: string) {
  const amount = Number.parseFloat(text)
  return Number.isNaN(amount) ? '' : amount.toFixed(2)
}

/** A whole number of months; a single digit must not be 0. */
export const months = (text: string) => (text.length === 1 ? text.replace(/[^1-9]/, '') : text.replace(/\D/g, ''))
