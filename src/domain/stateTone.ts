/** What a state means, whatever it belongs to; `data-tone` gives each its one colour: amber, blue, green, red, grey. */
export type StateTone = 'waiting' | 'underWay' | 'done' | 'refused' | 'over'
