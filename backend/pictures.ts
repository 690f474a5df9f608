const grounds = ['#5b8def', '#4fb6a5', '#e58f65', '#8a7fd6', '#5fa8d3', '#c9798f']

const escaped = (text: string) => text.replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)
const numberOf = (text: string) => [...text].reduce((sum, sign) => (sum * 31 + sign.codePointAt(0)!) >>> 0, 7)

/** Draws a picture for any name: "portrait-陈美玲", "camera-收银台", or a plain "门头照". */
export function samplePicture(name: string) {
  const [, kind = '', rest = name] = /^(portrait|camera)-(.*)$/.exec(name) ?? []
  const ground = grounds[numberOf(rest) % grounds.length]!
  if (kind === 'portrait') return portrait(rest, ground)
  return scene(rest, ground, kind === 'camera')
}

const portrait = (name: string, ground: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="200" height="200">
<rect width="200" height="200" fill="${ground}"/>
<text x="100" y="104" font-size="72" fill="#fff" text-anchor="middle" dominant-baseline="middle" font-family="sans-serif">${escaped([...name].slice(-2).join(''))}</text></svg>`

const scene = (name: string, ground: string, camera: boolean) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 400" width="640" height="400">
<rect width="640" height="400" fill="${camera ? '#313a46' : '#dfeaf3'}"/><path d="M0 310H640V400H0z" fill="${camera ? '#222a34' : '#bcc6cf'}"/>
<rect x="90" y="90" width="460" height="220" rx="6" fill="${camera ? '#55616f' : '#f7f4ee'}"/><rect x="70" y="76" width="500" height="58" rx="6" fill="${ground}"/>
<path d="M120 165h140v110H120zM380 165h140v110H380z" fill="#9fc3d8"/><path d="M285 165h70v145h-70z" fill="#6d7f8d"/>
<text x="320" y="107" font-size="28" fill="#fff" text-anchor="middle" dominant-baseline="middle" font-family="sans-serif">${escaped(name)}</text></svg>`
