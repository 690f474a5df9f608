interface FactMore {
  /** makes the value a link */
  onTap?: () => unknown
  /** a button that copies the value */
  copy?: boolean
  tone?: 'danger' | 'warn' | 'good' | 'strong'
}

/** Label, value, what stands there without a value where that is no "--", and whatever else the row can do. */
export type Fact = [label: string, value: unknown, fallback?: string, more?: FactMore]
