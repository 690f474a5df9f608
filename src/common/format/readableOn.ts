/** Light as the eye sees it, 0 to 1. */
function brightness(colour: string) {
  const digits = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(colour)?.[1]
  if (!digits) return undefined
  const parts = digits.match(digits.length === 3 ? /./g : /../g)!
  const [red, green, blue] = parts.map((part) => {
    const share = Number.parseInt(part.padStart(2, part), 16) / 255
    return share <= 0.04 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

/** The letters that stand out on a ground whose colour others choose; nothing when that names no colour. */
export function readableOn(ground = '') {
  const light = brightness(ground)
  // Where white and ink stand out alike.
  return light === undefined ? undefined : light > 0.21 ? 'var(--ink)' : 'var(--on-fill)'
}
