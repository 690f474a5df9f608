/** The furthest from the host, in metres, at which a sign-in still counts as normal. */
const normalDistance = 300

/** Whole metres, in steps of ten, as the server keeps them. */
export const signInMetres = (kilometres: number) => Math.round(Number(kilometres.toFixed(2)) * 1000)

export const isNormalDistance = (metres: number) => metres <= normalDistance
