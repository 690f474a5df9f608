import type { Option } from './rows'
import type { TimeKind } from '@/components/choosers/times'

export type Values = Record<string, any>
type Told<Result, Form = any> = Result | ((values: Form) => Result)

/** One input row, told as data; with its form named, the compiler knows its keys. */
export interface FieldRow<Form = any> {
  /** where the value lies in the form's values */
  key: keyof Form & string
  label: string
  control: 'text' | 'number' | 'digit' | 'tel' | 'area' | 'option' | 'pick' | 'pictures' | 'switch' | TimeKind
  required?: Told<boolean, Form>
  placeholder?: string
  /** left out of the form while this says no; the value stays */
  shown?: (values: Form) => boolean
  readonly?: Told<boolean, Form>
  /** what a read-only row shows without a value */
  fallback?: string
  /** a text below its label, for long ones */
  stacked?: boolean
  /** longest text, most pictures */
  max?: number
  unit?: string
  options?: Told<Option[] | undefined, Form>
  /** whether the options stand open, if not by their length */
  face?: 'chips' | 'sheet'
  clearable?: boolean
  /** what a "pick" row shows, if not the value itself */
  text?: (values: Form) => string | undefined
  /** what a tap on a "pick" row opens */
  open?: (values: Form) => unknown
  /** empties more than the row's own value */
  clear?: (values: Form) => void
  help?: () => unknown
  note?: Told<string, Form>
  /** the values of a switch */
  on?: string | number | boolean
  off?: string | number | boolean
}

export const told = <Result>(rule: Told<Result>, values: Values) =>
  typeof rule === 'function' ? (rule as (values: Values) => Result)(values) : rule

/** Why a form is not sent yet: the row at fault, the test that must hold, what is told, and for how long. */
export type FormCheck<Form = Values> = [key: keyof Form & string, passes: (form: Form) => boolean, text: string | ((form: Form) => string), ms?: number]

export const failedChecks = <Form>(checks: FormCheck<Form>[], form: Form) => checks.filter(([, passes]) => !passes(form))
