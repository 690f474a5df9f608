/** What every input row takes. */
export interface RowProps {
  label?: string
  required?: boolean
  placeholder?: string
  /** shown as text, not to be changed */
  readonly?: boolean
  /** what a read-only row shows without a value */
  fallback?: string
  /** why the value was refused */
  error?: string
  /** a mark beside the label that explains it */
  help?: () => unknown
  /** a line below that everybody should read */
  note?: string
}

export interface Option {
  code: string | number
  desc: string
}

/** Codes come from the server as numbers or texts: "2" and 2 are one. */
export const sameCode = (a: unknown, b: unknown) => isGiven(a) && isGiven(b) && String(a) === String(b)

export const isGiven = (value: unknown) => value !== undefined && value !== null && value !== ''
