import { quickWindow } from '@/common/quickWindow'

interface FilterOption {
  code: string
  desc: string
  /** a green or grey point before the text */
  on?: boolean
}
interface Section {
  name: string
  title: string
  /** shown only with these choices */
  shown?: (values: FilterValues) => boolean
}
interface ChipSection extends Section {
  /**
   * one: a tap on the marked chip unmarks it; always: it stays marked; many: any number; manyWithAll:
   * "全部" stands for no choice and excludes the rest
   */
  kind: 'one' | 'always' | 'many' | 'manyWithAll'
  options: FilterOption[]
  /** marked at the start and after a reset */
  first?: string
  /** the date range that the chips of `quickWindows` fill */
  range?: string
  /** the chip for times of one's own; the range goes on from the last one */
  own?: string
  /** what the green and the grey point mean */
  legend?: [string, string]
}
interface DateSection extends Section {
  kind: 'dateRange'
  /** to the minute */
  exact?: boolean
}
export type FilterSection = ChipSection | DateSection

/** By section name: the codes of the marked chips, or the start and end of a date range ('' when open). */
export type FilterValues = Record<string, string[]>

export const emptyFilter = (sections: FilterSection[]): FilterValues =>
  Object.fromEntries(sections.map((section) => {
    if (section.kind === 'dateRange') return [section.name, ['', '']]
    return [section.name, section.first ? [section.first] : []]
  }))

export function tapChip(kind: ChipSection['kind'], marked: string[], code: string) {
  if (kind === 'always') return [code]
  if (marked.includes(code)) return marked.filter((other) => other !== code)
  return kind === 'one' ? [code] : [...marked, code]
}

/** The marked chip that gave a range its times; while it is marked, the range shows none of its own. */
const marksTime = (section: FilterSection, values: FilterValues): section is ChipSection =>
  section.kind !== 'dateRange' && !!section.range && values[section.name].some((code) => quickWindow(code)[0])

export const shownTime = (sections: FilterSection[], values: FilterValues, name: string, end: 0 | 1) =>
  sections.some((section) => marksTime(section, values) && section.range === name) ? '' : values[name][end]

/** A time of one's own takes the mark off the chip; the other end stays, unless a chip has set it beyond this one. */
export function setTime(sections: FilterSection[], values: FilterValues, name: string, end: 0 | 1, time: string) {
  const range = end ? [values[name][0], time] : [time, values[name][1]]
  if (range[0] && range[1] && range[0] > range[1]) range[end ? 0 : 1] = ''
  values[name] = range
  for (const section of sections) if (marksTime(section, values)) values[section.name] = []
}
