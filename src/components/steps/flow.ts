import type { Component } from 'vue'
import type { FieldRow, FormCheck } from '@/components/form/fields'
import type { DocumentKind } from '@/common/changes'
import type { DocumentDraft } from '@/common/kept/drafts'
import type { CallOptions } from '@/common/server/server'
import type { Query } from '@/platform/pages/pages'

/** Every document filled in step by step belongs to a site, which its first step shows or chooses. */
interface OfSite {
  storeNo?: string
}

/** Input rows on one card. */
interface Group {
  title?: string
  fields: FieldRow[]
  /** below them */
  note?: string | ((values: any) => string | undefined)
}

export interface Step<Values extends OfSite = any> {
  /** under the mark of the step */
  name: string
  /** what the step shows of the stored document, or untouched; earlier entries come through it as well */
  read(stored?: Partial<Values>): Partial<Values>
  /** completes what `read` gave, from the server */
  prepare?(begun: Partial<Values>, gathered: Partial<Values>): Promise<Partial<Values>>
  /** what the server says now of the site that the step is about: no entry, whatever an earlier search told of it */
  site?(storeNo: string): Promise<Record<string, unknown>>
  /**
   * Lays earlier entries over what the server says now, if not field by field; `before` is what they have replaced, as
   * far as that is known. Gives the names of those that wait, since others have changed the same; none once the user wants them all the same (`isWanted`).
   */
  lay?(now: Partial<Values>, entered: Partial<Values>, before: Partial<Values>, isWanted: boolean): string[] | void
  /** what the server has told and the user answers for: when it changes, he sees it before it is sent */
  facts?(fields: Partial<Values>): unknown
  checks: FormCheck<any>[]
  /** input rows, under the step's own body if it has one, which gets `StepBody` and what `props` adds */
  groups?: Group[]
  body?: Component
  props?: Record<string, unknown>
  /** what goes into the document, if not the fields as they stand */
  write?(fields: Partial<Values>): Partial<Values>
  /** on the button that leads on */
  next?: string
  /** whether the document is sent from here although steps follow */
  ends?(fields: Partial<Values>): boolean
}

/** What the body of a step gets beside its fields, which are its model. */
export interface StepBody<Values extends OfSite = any> {
  /** what the earlier steps have gathered */
  gathered: Partial<Values>
  /** what the server has of a document that came back */
  stored?: Values
  errors: Record<string, string | undefined>
  /** the drafts of what it opens are named below this, and end with the step's */
  editors: string
  /** puts in what nobody has typed */
  fill(values: Partial<Values>): void
}

/** What follows when the document was sent. */
interface End {
  /** the page that says 提交成功 with the flow's title; back to where it began; or the good news in place of the step, with the way back to the list */
  follows: 'successPage' | 'leave' | 'list'
  /** ms */
  after?: number
}

/** One document that is filled in over several pages. */
export interface StepFlow<Values extends OfSite = any> {
  kind: DocumentKind
  title?: string
  /** the pages of its steps, in their order */
  pages: string[]
  steps: Step<Values>[]
  /** what every page hands on, beside what was gathered */
  given: Query
  /** what is known before the first step */
  begin?: Partial<Values>
  /** where the entries wait until they are sent */
  draft: DocumentDraft
  /** the site that it was opened from, and begins with */
  site?: string
  /** the user may ask for that as well */
  savesOnTap?: boolean
  /** A document that came back to its applicant. Only what this reads may say which document it is. */
  returned?: {
    read(options?: CallOptions): Promise<Values>
    /** without what this reads nothing can be filled in */
    needed?: boolean
    /** by which its way so far is asked for */
    flow(stored?: Values): { type: string; number?: string }
  }
  /** the applicant may void it from the first step's menu */
  voiding?: {
    owner(stored: Values): unknown
    question: string
    send(stored: Values): Promise<unknown>
    done?: string
  }
  /** asks before it is sent, if not with the usual question */
  confirm?(whole: Partial<Values>): Promise<unknown>
  /** `stored` is there for a document that came back, and names it */
  send(whole: Partial<Values>, stored?: Values): Promise<unknown>
  /**
   * What proves after a lost answer that this very document has arrived: it was not there before, is there now, and
   * its record says what was sent.
   */
  arrival: {
    /** keys of the user's documents of this kind; for one that is sent `again`, of those alone that aren't back with the user */
    sent(whole: Partial<Values>, options: CallOptions, again: boolean): Promise<(string | number)[]>
    read(key: string | number, options: CallOptions): Promise<object | undefined>
  }
  end(whole: Partial<Values>): End
  /** the page that opened the first step goes with the flow */
  closesOpener?: boolean
}
