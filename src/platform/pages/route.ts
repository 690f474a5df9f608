import type { Component } from 'vue'

/** One screen of the app: its address, its window and the component it shows. */
export interface Route {
  path: string
  title?: string
  /** a back press leaves the app */
  root?: true
  /** reached only by switching tabs or replacing the stack, and kept alive */
  tab?: true
  /** 'custom': the screen draws its own header; 'off': there is none */
  bar?: 'custom' | 'off'
  backButton?: false
  /** at the right end of the bar */
  button?: 'menu' | { text: string }
  darkStatusText?: true
  pullDown?: true
  bounce?: false
  scrollbar?: false
  /** px from the end at which "bottom reached" fires */
  reachBottom?: number
  /** small views laid over the page, in order */
  subViews?: string[]
  screen: () => Promise<{ default: Component }>
  props?: Record<string, unknown>
}
