import type { Fact } from '@/components/facts'

type Rows = (Fact | false | undefined)[]

/** One of several like things in a section: a device, a host, a contact. */
export interface RecordCard {
  title: string
  /** at the right of the title */
  note?: string
  rows: Rows
}

/** A part of a document to read, told as data. */
export interface RecordSection {
  title: string
  rows?: Rows
  cards?: RecordCard[]
  pictures?: string[]
}
