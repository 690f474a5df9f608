/** Sums are reckoned in cents, since yuan in fractions don't add up. Nothing given is 0. */
export const cents = (yuan: unknown) => Math.round(Number(yuan ?? 0) * 100)

/** Plain, as the server writes its amounts: 99.9, 80. */
export const yuan = (cents: number) => String(cents / 100)

/** As people read it: 80, 99.90. */
export function sumText(yuan: unknown) {
  const sum = cents(yuan)
  return Number.isNaN(sum) ? String(yuan) : sum % 100 ? (sum / 100).toFixed(2) : String(sum / 100)
}

/** A sum with its sign; the texts of records have "¥", those of cards that ask have "￥". */
export const price = (yuan: unknown, { sign = '¥', none = '0' }: { sign?: '¥' | '￥'; none?: string } = {}) =>
  sign + (String(yuan ?? '') ? sumText(yuan) : none)
