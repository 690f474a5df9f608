/** The user's choice, in its order, with what another phone has added and taken away since `before`. */
export const choiceOfBoth = (mine: string[], before: string[], now: string[]) => [
  ...mine.filter((id) => now.includes(id) || !before.includes(id)),
  ...now.filter((id) => !before.includes(id) && !mine.includes(id)),
]
