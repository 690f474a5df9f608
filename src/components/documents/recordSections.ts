import type { Fact } from '@/components/facts'

type Rows = (Fact | false | undefined)[]

/** One of several like things in a section: a device, a host, a contact. */
export interface RecordCard {
  title: string
  /** at the right of the title */
  note?: string
  /** the note is a sum, which stands out */
  sum?: boolean
  /** on one line below the title */
  brief?: [label: string, value: unknown][]
  rows: Rows
}

interface RecordPart {
  title?: string
  rows?: Rows
  cards?: RecordCard[]
  pictures?: string[]
}

/** A part of a document to read, told as data: what it holds itself, then its `parts` in their order. */
export interface RecordSection extends RecordPart {
  title: string
  parts?: (RecordPart | false | undefined)[]
  /** starts folded away */
  closed?: boolean
}
