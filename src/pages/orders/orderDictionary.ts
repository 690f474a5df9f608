import { sameCode, type Option } from '@/components/form/rows'
import { callServer } from '@/common/server/server'
import type { OrderKind } from '@/domain/orderKinds'

export type OrderLists = Record<string, Option[] | undefined>

/** The named option lists of an order kind; a refusal has been told to the user when it throws. */
export const loadDictionary = async ({ formtype }: Pick<OrderKind, 'formtype'>) =>
  (await callServer<OrderLists | undefined>('formDictionaryApi', { formType: formtype }, { toastMs: 1000 })) ?? {}

/** Orders keep the code of an entry; one that no entry has reads as empty. */
export const descOf = (list: Option[] | undefined, code: unknown) =>
  list?.find((option) => sameCode(option.code, code))?.desc ?? ''

export const without = (list: Option[] | undefined, ...descs: string[]) =>
  (list ?? []).filter(({ desc }) => !descs.includes(desc))
