/*
 * Keeps the fields of each resumption step as a draft under one storage entry. Names combine
 * environment, account, title, document id, store and step, so drafts of different accounts or
 * documents do not mix.
 */
import { NODE_ENV } from '@/common/environment'
import { account } from '@/common/session'
import { storage } from '@/platform/storage'
import type { Application } from './application'

type Fields = Partial<Application>
type Drafts = Record<string, { fields: Fields; since: number }>

const group = 'resumptionDrafts'
/** As long as the phone keeps the pictures. */
const keptFor = 90 * 24 * 3600_000

const read = () => storage.get<Drafts>(group) || {}
/**
 * The trailing '' ends the name with a slash, so id '7' cannot match the prefix of '70'.
 */
const applicationOf = (title = '', { id = '' }: Fields) => [NODE_ENV, account().accId, title, id, ''].join('/')
/** The first step chooses the site; what follows belongs to it. */
const nameOf = (step: number, title: string | undefined, record: Fields) =>
  `${applicationOf(title, record)}${step === 1 ? '' : record.storeNo}/${step}`

/**
 * Each write also drops outdated drafts of any application.
 */
function write(keep: (name: string) => boolean, added: Drafts = {}) {
  const others = Object.entries(read()).filter(([name, { since }]) => keep(name) && since > Date.now() - keptFor)
  storage.set(group, { ...Object.fromEntries(others), ...added })
}

export const readResumptionDraft = (step: number, title: string | undefined, record: Fields): Fields | undefined =>
  read()[nameOf(step, title, record)]?.fields

/**
 * Without `fields` the step's draft is just removed.
 */
export function writeResumptionDraft(step: number, title: string | undefined, record: Fields, fields?: Fields) {
  const name = nameOf(step, title, record)
  write((other) => other !== name, fields && { [name]: { fields, since: Date.now() } })
}

/** Those of one application, once it is sent. */
export function dropResumptionDrafts(title: string | undefined, record: Fields) {
  // Two prefixes are needed: step 1 is stored with an empty store part, later steps with
  // `storeNo`.
  const own = applicationOf(title, record)
  write((name) => !name.startsWith(`${own}/`) && !name.startsWith(`${own}${record.storeNo}/`))
}
