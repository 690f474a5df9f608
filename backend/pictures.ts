/**
 * Draws the sample pictures as SVG text from nothing but a name. `samplePicture` splits off the
 * kind and passes the rest to one of three drawings. Colours and house heights are computed from
 * the name, so the same name gives the same picture each time and nothing has to be stored.
 */
const grounds = ['#5b8def', '#4fb6a5', '#e58f65', '#8a7fd6', '#5fa8d3', '#c9798f']

const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)
/**
 * Stays a whole number below 2 ** 32. 'A' gives 7 * 31 + 65 = 282, and 282 % 6 = 0 picks the first
 * ground; an empty text gives 7.
 */
const numberOf = (text: string) => [...text].reduce((sum, sign) => (sum * 31 + sign.codePointAt(0)!) >>> 0, 7)

/** Draws a picture for any name: "portrait-陈美玲", "camera-收银台", or a plain "门头照". */
export function samplePicture(name: string) {
  // Without a known prefix nothing matches, and the whole name becomes `rest`: "门头照" is drawn as a
  // plain scene.
  const [, kind = '', rest = name] = /^(portrait|camera|banner)-(.*)$/.exec(name) ?? []
  // Taken from `rest`, so a place has the same colour with and without "camera-".
  const ground = grounds[numberOf(rest) % grounds.length]
  if (kind === 'portrait') return portrait(rest, ground)
  if (kind === 'banner') return banner(rest)
  return scene(rest, ground, kind === 'camera')
}

/**
 * Shows the last two signs, 美玲 for 陈美玲. Spreading the name counts whole characters, not UTF-16
 * units.
 */
const portrait = (name: string, ground: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="200" height="200">
<rect width="200" height="200" fill="${ground}"/>
<text x="100" y="104" font-size="72" fill="#fff" text-anchor="middle" dominant-baseline="middle" font-family="sans-serif">${escaped([...name].slice(-2).join(''))}</text></svg>`

/** A calm dusk over the town; the text is cut at its comma into two lines. */
function banner(text: string) {
  // Splits at the full-width comma only; text after a second one is not drawn.
  const [first = '', second = ''] = text.split('，')
  const turn = numberOf(text) % 3
  const [sky, low] = [['#0f5fd0', '#4fb0ff'], ['#0c7a72', '#4cc9a8'], ['#3a45b8', '#8aa0ff']][turn]
  // 13 houses at steps of 60 reach 780, past the right edge at 750, so no gap is left there.
  const houses = Array.from({ length: 13 }, (_, place) => {
    // Between 60 and 149; `turn` shifts the skyline along with the colours.
    const height = 60 + ((place * 53 + turn * 37) % 90)
    // Every third house has two lit windows, 22 and 46 below its roof, so they fit even the lowest
    // one.
    const lit = place % 3 === turn ? `<path d="M${place * 60 + 18} ${372 - height}h9v12h-9zM${place * 60 + 34} ${396 - height}h9v12h-9z" fill="#ffe9a8"/>` : ''
    return `<path d="M${place * 60} ${350 - height}h54v${height + 50}h-54z" fill="#0b2f66" opacity=".32"/>${lit}`
  }).join('')
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 750 400" width="750" height="400">
<defs><linearGradient id="s" x2=".4" y2="1"><stop stop-color="${sky}"/><stop offset="1" stop-color="${low}"/></linearGradient></defs>
<rect width="750" height="400" fill="url(#s)"/><circle cx="610" cy="150" r="150" fill="#fff" opacity=".1"/><circle cx="610" cy="150" r="90" fill="#fff" opacity=".12"/>${houses}
<path d="M610 92l52 18v42c0 34-22 58-52 70-30-12-52-36-52-70v-42z" fill="#fff"/><path d="M586 152l17 17 32-34" fill="none" stroke="${sky}" stroke-width="11" stroke-linecap="round" stroke-linejoin="round"/>
<g fill="#fff" font-family="sans-serif"><text x="44" y="206" font-size="46" font-weight="700">${escaped(first)}</text><text x="46" y="254" font-size="28" opacity=".92">${escaped(second)}</text></g></svg>`
}

/**
 * `camera` changes only the colours of background, floor and wall to dark ones; the shapes stay
 * the same, and `ground` paints the sign above the shop.
 */
const scene = (name: string, ground: string, camera: boolean) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 400" width="640" height="400">
<rect width="640" height="400" fill="${camera ? '#313a46' : '#dfeaf3'}"/><path d="M0 310H640V400H0z" fill="${camera ? '#222a34' : '#bcc6cf'}"/>
<rect x="90" y="90" width="460" height="220" rx="6" fill="${camera ? '#55616f' : '#f7f4ee'}"/><rect x="70" y="76" width="500" height="58" rx="6" fill="${ground}"/>
<path d="M120 165h140v110H120zM380 165h140v110H380z" fill="#9fc3d8"/><path d="M285 165h70v145h-70z" fill="#6d7f8d"/>
<text x="320" y="107" font-size="28" fill="#fff" text-anchor="middle" dominant-baseline="middle" font-family="sans-serif">${escaped(name)}</text></svg>`
