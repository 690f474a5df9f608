/** Whose screens they are. What a visitor's do differently is data beside the descriptions of the staff's. */
export type Variant = 'staff' | 'visitor'
