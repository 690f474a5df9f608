/** One thing that the app discloses: a heading with rows, and a closing text. */
export interface DisclosedItem {
  title: string
  rows: [label: string, value: string][]
  closing?: string
}
