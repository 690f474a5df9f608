export interface FilterOption {
  code: string
  desc: string
}
interface ChipSection {
  /**
   * one: a tap on the marked chip unmarks it; many: any number; manyWithAll: "全部" stands for no
   * choice and excludes the rest
   */
  kind: 'one' | 'many' | 'manyWithAll'
  name: string
  title: string
  options: FilterOption[]
}
interface DateSection {
  kind: 'dateRange'
  name: string
  title: string
}
export type FilterSection = ChipSection | DateSection

/** By section name: the codes of the marked chips, or the start and end of a date range ('' when open). */
export type FilterValues = Record<string, string[]>

export const emptyFilter = (sections: FilterSection[]): FilterValues =>
  Object.fromEntries(sections.map(({ name, kind }) => [name, kind === 'dateRange' ? ['', ''] : []]))

export function tapChip(kind: ChipSection['kind'], marked: string[], code: string) {
  if (marked.includes(code)) return marked.filter((other) => other !== code)
  return kind === 'one' ? [code] : [...marked, code]
}
