import type { Component, VNode } from 'vue'

/** One row of a settings page. What it holds tells what it is: a switch has `on`, a choice `ticked`, and without `tap` it only tells. */
export interface SettingRow {
  label: string
  /** a small line under the label */
  detail?: string
  icon?: Component
  /** at the right end, or under a long label */
  value?: string
  /** takes the place of the value, such as a picture */
  face?: VNode
  on?: boolean
  ticked?: boolean
  /** opens, flips or chooses */
  tap?: () => unknown
  /** not to be used yet, since what it holds isn't known */
  waits?: boolean
  tone?: 'danger' | 'warn'
}

export interface SettingGroup {
  title?: string
  /** a row that is false is left out */
  rows: (SettingRow | false | undefined)[]
  note?: string
}
