/** What a phone can't do without, and what misses when the others are empty. */
const uses = {
  VITE_APP_KEY: 'signs every request',
  VITE_APP_SECRET: 'signs every request',
  VITE_LOGIN_SECRET: 'signs every request',
  VITE_ONLINE_SERVER: 'without it the app reaches no server',
  VITE_ONLINE_WEB: 'without it pages of the web host stay empty',
  VITE_PLACE_ADDRESS: 'without it places come without an address',
  VITE_VIDEO_ADDRESS: 'without it cameras show nothing',
  VITE_MAP_TILES: 'without it maps have no ground',
}
const secrets = /_(KEY|SECRET)$/

/** A phone has no local back-end: addresses that lead there are empty in its build. */
const leadsHome = (value) => /^(\/|https?:\/\/(localhost|127\.|\[::1\]))/.test(value)

/** The settings of a build for phones, and a line for each that still has to be made. */
export function phoneSettings(settings, samples) {
  const values = Object.fromEntries(Object.entries(settings).map(([name, value]) => [name, leadsHome(value) ? '' : value]))
  const open = Object.entries(uses).flatMap(([name, use]) => {
    if (!values[name]) return `${name} is empty: ${use}`
    if (secrets.test(name) && values[name] === samples[name]) return `${name} is the sample's: it ${use}`
    return []
  })
  const plain = Object.keys(values).filter((name) => values[name].startsWith('http:')).map((name) => `${name} begins with http: phones want https`)
  return { values, open: [...open, ...plain] }
}
